// Shows what the model camera sees, as large as its rectangle. The camera draws only while one of these is on; the
// latest one has it.
#pragma once

#include "platform/picture/target.h"
#include "platform/widgets/visuals.h"

class UI_ModelPicture : public platform::TexturePicture {
public:
  void switchedOn() override;
  void switchedOff() override;
  BOOST_DESCRIBE_CLASS(UI_ModelPicture, (platform::TexturePicture), (), (), ())
private:
  platform::TargetRef m_kTarget;
};
