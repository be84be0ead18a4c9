// Decorations of the main map that are drawn only from a certain graphic level on. The manager initialises their marks
// whenever the map is shown; while it is, each mark looks twice a second whether the setting has changed.
#pragma once

#include "core/device/performance_manager.h"
#include "core/helpers/serialization_dictionary.h"
#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "platform/ground/basics/mathematics.h"

namespace platform {
class Camera;
class Drawable;
}  // namespace platform

class RD_LODMark : public platform::Component {
public:
  virtual void Init();
  void frame() override;

  platform::MayBeNone<platform::Drawable> m_kRenderer;
  int m_iIndex = 0;                                                                     // its key in the manager's map
  UT_PerformanceManager::GraphicLevel m_eRenderLevel = UT_PerformanceManager::GL_HIGH;  // the lowest that draws it
  bool m_bVisable = true;
  BOOST_DESCRIBE_CLASS(RD_LODMark, (platform::Component), (m_kRenderer, m_iIndex, m_eRenderLevel), (), ())

protected:
  virtual void _disable(bool bForce);
  virtual void _enable(bool bForce);

private:
  void _lod();
  void _switchTo(bool bVisible, bool bForce);

  UT_Timer m_kTimer;
  LC_Semaphore m_kSemaphore{LC_SemaphoreManager::ST_PERFORMANCE_SETTING_GRAPHIC};
};

class RD_LODManager : public platform::Component {
public:
  using LODMarkDictionary = UT_SerialzationDictionary<int, platform::Ref<RD_LODMark>>;

  static RD_LODManager* Instance();
  void Init();
  bool InCamera(platform::Vec3 kWorldPosition) const;  // edges included, whatever the depth

  LODMarkDictionary m_kLODMarkMap;  // left empty, it takes all marks of the scene
  BOOST_DESCRIBE_CLASS(RD_LODManager, (platform::Component), (m_kLODMarkMap), (), ())

private:
  void _takeAllMarks();

  platform::Ref<platform::Camera> m_kMainCamera;
};
