// Effects on the whole picture of the camera on the same object. One that cannot run says why and switches itself off.
// Every device can run them; only a shader may be missing.
#pragma once

#include "platform/picture/camera.h"

class RD_PostEffectBase : public platform::Component {
public:
  virtual bool CheckResources();
  bool CheckSupport(bool bNeedDepth = false);
  // The given material if it has this shader, else a new one; none for a shader that does not exist.
  platform::MaterialRef CheckShaderAndCreateMaterial(std::string_view kShader, const platform::MaterialRef& kMaterial);
  void ReportAutoDisable() const;
  void NotSupported();
  static void DrawBorder(platform::Target& kDest, const platform::Material& kMaterial);  // one pixel wide

  void switchedOn() override { m_bIsSupported = true; }
  void firstFrame() override { CheckResources(); }

  bool m_bIsSupported = true;
  BOOST_DESCRIBE_CLASS(RD_PostEffectBase, (platform::Component), (), (), ())

private:
  std::string _text() const;
};

// Once enabled it copies the next picture that its camera draws, and disables itself.
class RD_PostEffect_SnapScreen : public RD_PostEffectBase {
public:
  bool CheckResources() override;
  void switchedOn() override;
  void switchedOff() override;

  std::string m_kShader;
  platform::MaterialRef m_kMaterial;
  platform::TargetRef m_kGameRT;  // made at the first capture
  BOOST_DESCRIBE_CLASS(RD_PostEffect_SnapScreen, (RD_PostEffectBase), (m_kShader), (), ())

private:
  void _capture();

  platform::Ref<platform::Camera> m_kCamera;
  platform::ListenerId m_iListener = 0;
};
