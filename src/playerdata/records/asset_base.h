// The sixteen records of what the player owns and has achieved. Each of them keeps this contract:
//
//   ReUse()                  empties the record, or puts it back to its defaults, in place
//   SaveAssetToPB(section)   writes the record into a fresh section of the player's state; changes nothing
//   LoadAssetFromPB(section) ReUse, and then, unless the section is absent, rebuilds the record from it
//
// A constructor leaves every number 0: the defaults of ReUse hold only after a reset or a load. Derived values are
// never saved. Of a key that a section names twice the later element stands, in the place of the earlier one.
#pragma once

#include <boost/describe.hpp>

class LC_AssetBase {
public:
  virtual ~LC_AssetBase() = default;
  virtual void ReUse() = 0;
  BOOST_DESCRIBE_CLASS(LC_AssetBase, (), (), (), ())
};
