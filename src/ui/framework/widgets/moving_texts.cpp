/*
 * Writes or recolours label text in four separate ways. The typewriter hands its content to a
 * typing motion, and both the motion's end and ForceComplete go through _complete, which reports
 * to listeners and then to the callback. The Hebrew text is cut into lines at spaces and turned
 * round line by line. Lengths and reversals work on UTF-8 characters, not bytes.
 */
#include "ui/framework/widgets/moving_texts.h"

#include "platform/ground/description/class_registration.h"
#include "platform/motion/widget_motions.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Com_TextWriter)
PLATFORM_CLASS(UI_Com_TextFlicker)
PLATFORM_CLASS(UI_GradientText)
PLATFORM_CLASS(UI_HebrewText)

namespace {

// In UTF-8 the later bytes of a character look like 10xxxxxx, so "é" (C3 A9) counts once.
bool BeginsCharacter(char c) { return (c & 0xc0) != 0x80; }

int Length(std::string_view kText) {
  return static_cast<int>(std::count_if(kText.begin(), kText.end(), BeginsCharacter));
}

// Walks back and copies a character's bytes together once its first byte is met; reversing single
// bytes would break letters of more than one byte.
std::string Reversed(std::string_view kText) {
  std::string kReversed;
  size_t iEnd = kText.size();
  for (size_t i = kText.size(); i-- > 0;)
    if (BeginsCharacter(kText[i])) {
      kReversed += kText.substr(i, iEnd - i);
      iEnd = i;
    }
  return kReversed;
}

}  // namespace

// ---- Typewriter

void UI_Com_TextWriter::Write(const std::string& kContent, bool bForce, std::function<void()> kComplete) {
  Write(kContent, static_cast<float>(Length(kContent)) * m_fWordSpeed, bForce, std::move(kComplete));
}

void UI_Com_TextWriter::Write(const std::string& kContent, float fDuration, bool bForce,
                              std::function<void()> kComplete) {
  // An unforced write during another is dropped, together with its callback.
  if (bForce) m_kTextOutput->text.clear();
  else if (m_bWriting) return;
  m_kContent = kContent;
  m_fDuration = fDuration;
  m_kCompleteDelegate = std::move(kComplete);
  m_bWriting = true;
  killMotions(*m_kTextOutput);
  typeText(*m_kTextOutput, m_kContent, m_fDuration).whenDone([this] { _complete(); });
}

void UI_Com_TextWriter::ForceComplete() {
  killMotions(*m_kTextOutput);
  m_kTextOutput->text = m_kContent;
  _complete();
}

void UI_Com_TextWriter::_complete() {
  // Cleared before the calls, so that a listener or callback may begin the next unforced Write.
  m_bWriting = false;
  m_kCompleteEvent.fire();
  // Runs a copy, as the callback may call Write or Reset and so replace the member while it runs.
  if (const auto kComplete = m_kCompleteDelegate) kComplete();
}

void UI_Com_TextWriter::Reset() {
  m_fDuration = 0;
  m_kContent.clear();
  m_kCompleteDelegate = nullptr;
  m_bWriting = false;
  killMotions(*m_kTextOutput);
}

// ---- Pulse

void UI_Com_TextFlicker::switchedOn() {
  if (m_kTween.running()) return m_kTween.restart();
  auto* kText = object().find<Label>();
  if (!kText) return;
  m_kTween = colorTo(*kText, m_kColorTo, m_fDuration).delay(m_fDelay).ease(m_eTweenEase).loop(Loop::BackAndForth);
}

// ---- Gradient

void UI_GradientText::change(std::span<Vertex> kCorners) {
  // On an empty range minmax_element gives the end, which must not be read.
  if (kCorners.empty()) return;
  const auto place = [this](const Vertex& kCorner) {
    return GradientType == Vertical ? kCorner.position.y : kCorner.position.x;
  };
  const auto [kLowest, kHighest] = std::minmax_element(
    kCorners.begin(), kCorners.end(), [&](const Vertex& a, const Vertex& b) { return place(a) < place(b); });
  const float fLow = place(*kLowest), fLength = place(*kHighest) - fLow;
  // The lowest corner has share 0, the highest 1. Between 10 and 30, a corner at 25 has 0.75, and
  // an Offset of 0.25 brings it down to 0.5. Corners all at one place take share 0 instead of
  // dividing by zero.
  for (Vertex& kCorner : kCorners)
    kCorner.color = toColor8(mix(EndColor, StartColor, (fLength > 0 ? (place(kCorner) - fLow) / fLength : 0) - Offset));
}

// ---- Hebrew

void UI_HebrewText::_show() {
  auto* kText = object().find<Label>();
  if (!kText) return;
  kText->text.clear();
  std::string kLine;
  // The start may equal the size, so text that ends in a space still gets its last, empty word;
  // iEnd + 1 then ends the loop.
  for (size_t iStart = 0; iStart <= m_kTextContent.size();) {
    const size_t iEnd = std::min(m_kTextContent.find(' ', iStart), m_kTextContent.size());
    // Checked before a word is added, so a line can pass the limit by its last word: with 20, a
    // line of 18 still takes one of 6.
    if (Length(kLine) >= m_iNumberOfAlphabetsInSingleLine) {
      kText->text += Reversed(kLine) + "\n";
      kLine.clear();
    }
    kLine += m_kTextContent.substr(iStart, iEnd - iStart) + " ";
    iStart = iEnd + 1;
  }
  kText->text += Reversed(kLine);
}
