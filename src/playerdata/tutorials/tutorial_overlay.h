// What tutorial steps ask of the overlay that points into the other screens. It is there once it has been shown; the
// steps never show it themselves. The overlay looks its targets up by path until it finds them.
#pragma once

#include "core/shared/ui_type.h"
#include "platform/ground/basics/mathematics.h"

#include <functional>
#include <string>
#include <vector>

namespace platform {
struct Visual;
}

struct GuidTalkContentEntry {
  int m_iBubbleIndex = 0;     // which bubble speaks it
  platform::Vec2 m_kGuidPos;  // where the guide stands meanwhile
  std::string m_kTalkContent;
};

class LC_TutorialOverlay {
public:
  enum PageType : int { PT_GUID, PT_MOVECAMERA, PT_CLICKBTN, PT_FOCUS, PT_DRAG };
  struct Target {
    std::string kPath;
    UISpaceType eSpaceType = UST_UIDEFAULT;
    platform::Vec2 kSize, kOffset;
  };
  struct DragPaths {
    std::string kDragNode, kDropArea, kFrom, kFromNode, kToNode, kTarget;
    int iParam = 0;
  };

  virtual ~LC_TutorialOverlay() = default;
  virtual void ShowClickBtn(const Target& kTarget, std::function<void()> kPressed) = 0;
  virtual void ShowFocus(const Target& kTarget) = 0;
  virtual bool FocusFound() const = 0;
  virtual void ShowGuid(int eModelType, const std::vector<GuidTalkContentEntry>& kLines,
                        std::function<void()> kEnd) = 0;
  virtual void ShowDrag(const DragPaths& kPaths) = 0;
  virtual bool DragFoundAll() const = 0;  // both ends, and all that the player's own drag needs
  virtual bool DragDone() const = 0;      // it ended in the target area
  virtual void HidePage(PageType ePage) = 0;
  virtual platform::Visual* ShownSoftMask() const = 0;  // the darkening picture; none while the overlay is hidden
};
