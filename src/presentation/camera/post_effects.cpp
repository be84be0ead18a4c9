/*
 * Gives picture effects a common check of their shader and a common way to switch themselves off,
 * and builds the snapshot on it. The snapshot listens to its camera while it is switched on,
 * copies the first picture drawn after that into its own target and disables itself.
 * m_bIsSupported carries the result of a check from the helpers back to CheckResources.
 */
#include "presentation/camera/post_effects.h"

#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/shader.h"

using namespace platform;

PLATFORM_CLASS(RD_PostEffectBase)
PLATFORM_CLASS(RD_PostEffect_SnapScreen)

std::string RD_PostEffectBase::_text() const { return object().name + " (" + std::string(classInfo().name) + ")"; }

// The base checks nothing: it warns and returns the flag as it stands, so an effect needs its own
// override.
bool RD_PostEffectBase::CheckResources() {
  GS_Debug::LogWarning("CheckResources () for ", _text(), " should be overwritten.");
  return m_bIsSupported;
}

bool RD_PostEffectBase::CheckSupport(bool bNeedDepth) {
  m_bIsSupported = true;
  Camera* kCamera = object().find<Camera>();
  // The flag is only ever set here, since other users of the same camera may need the depth too.
  if (bNeedDepth && kCamera) kCamera->wantsDepthTexture = true;
  return m_bIsSupported;
}

MaterialRef RD_PostEffectBase::CheckShaderAndCreateMaterial(std::string_view kShader, const MaterialRef& kMaterial) {
  if (kShader.empty()) {
    GS_Debug::Log("Missing shader in ", _text());
    // An empty name disables the effect but leaves m_bIsSupported as it was; an unknown shader
    // clears it as well.
    enable(false);
    return nullptr;
  }
  if (!shaderExists(kShader)) {
    NotSupported();
    GS_Debug::Log("The shader ", kShader, " on effect ", _text(), " is not supported on this platform!");
    return nullptr;
  }
  return kMaterial && kMaterial->shader().name == kShader ? kMaterial : Material::make(kShader);
}

void RD_PostEffectBase::ReportAutoDisable() const {
  GS_Debug::LogWarning("The image effect ", _text(),
                       " has been disabled as it's not supported on the current platform.");
}

void RD_PostEffectBase::NotSupported() {
  enable(false);
  m_bIsSupported = false;
}

void RD_PostEffectBase::DrawBorder(Target& kDest, const Material& kMaterial) {
  // Edges are given as parts of the whole: on a target of 200 by 100 one pixel is 0.005 wide and
  // 0.01 high.
  const float fWide = 1.0f / static_cast<float>(kDest.width()), fHigh = 1.0f / static_cast<float>(kDest.height());
  const Rect kEdges[] = {{0, 0, fWide, 1}, {1 - fWide, 0, fWide, 1}, {0, 0, 1, fHigh}, {0, 1 - fHigh, 1, fHigh}};
  for (const Rect& kEdge : kEdges) drawOver(kDest, kMaterial, kEdge);
}

// ---- The snapshot

bool RD_PostEffect_SnapScreen::CheckResources() {
  // Must come before the shader check, because it sets m_bIsSupported to true and would wipe out a
  // refusal.
  CheckSupport();
  m_kMaterial = CheckShaderAndCreateMaterial(m_kShader, m_kMaterial);
  if (!m_bIsSupported) ReportAutoDisable();
  return m_bIsSupported;
}

void RD_PostEffect_SnapScreen::switchedOn() {
  RD_PostEffectBase::switchedOn();
  m_kCamera = object().find<Camera>();
  if (m_kCamera) m_iListener = m_kCamera->drawn.add([this] { _capture(); });
}

void RD_PostEffect_SnapScreen::switchedOff() {
  // The listener holds a bare pointer to this effect, so it must not stay with the camera.
  if (m_kCamera) m_kCamera->drawn.remove(m_iListener);
  m_kMaterial = nullptr;
}

void RD_PostEffect_SnapScreen::_capture() {
  // The material is dropped at each switching off, so a later capture has to ask for it again.
  if (!m_kMaterial) CheckResources();
  constexpr int NO_DEPTH = 0;
  const Rect kPicture = m_kCamera->pixelRect();
  // Made once and then reused: later captures go into a target of the first one's size.
  if (!m_kGameRT) m_kGameRT = std::make_shared<Target>(cut<int>(kPicture.width), cut<int>(kPicture.height), NO_DEPTH);
  copyPicture(m_kCamera->target ? m_kCamera->target->texture().get() : nullptr, *m_kGameRT);
  enable(false);
}
