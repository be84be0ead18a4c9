// A way of straight pieces through objects, in their order.
#pragma once

#include "platform/ground/objects/scene_object.h"

class UT_LinePath : public platform::Component {
public:
  struct Segement {
    float m_fSegementLength = 0;
    float m_fSegementLinePercent = 0;  // its share of the whole
  };

  void Init();  // measures it
  float GetPathLength() const { return m_fLineLength; }
  std::vector<platform::Vec3> GetPathPoint() const;  // in the world
  platform::Vec3 Sample(float fT) const;             // at this share of its length; zero before it is measured

  std::vector<platform::Ref<platform::SceneObject>> m_kPath;
  BOOST_DESCRIBE_CLASS(UT_LinePath, (platform::Component), (m_kPath), (), ())

private:
  platform::Vec3 _point(size_t iIndex) const;

  float m_fLineLength = 0;
  std::vector<Segement> m_akSegement;
};
