#include "presentation/render_helper.h"

#include "platform/ground/scene_object.h"
#include "platform/picture/drawable.h"

namespace {

void CastShadows(platform::SceneObject& kObj, bool bCast) {
  for (platform::Drawable* kDrawable : kObj.findBelow<platform::Drawable>(true)) kDrawable->castsShadow = bCast;
}

}  // namespace

void RD_Helper::EnableRealTimeShadowCast(platform::SceneObject& kObj) { CastShadows(kObj, true); }
void RD_Helper::DisableRealTimeShadowCast(platform::SceneObject& kObj) { CastShadows(kObj, false); }
