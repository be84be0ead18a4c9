// Widgets that place their children. Children stand in tree order; inactive ones take no place; scale never counts.
//
// A child's size, on each axis: its SizeHint, else what it hugs, else the size it has. Widths are settled before
// heights, so a wrapped text knows its height. A layout runs again, once before drawing, when children come, go, are
// switched or change size, when a text below changes, when its own settings or size change, and when layoutLater()
// asks. What a layout drives, it wins.
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "platform/widgets/align.h"

namespace platform {

class WidgetRect;
enum class LayoutAxis { Across, Upright };  // widths and x; heights and y

// Everything that places children. One derived from it calls the base's switchedOn() and switchedOff().
class Layout : public Component {
public:
  virtual void arrange(LayoutAxis) = 0;
  virtual float contentLength(LayoutAxis) const = 0;  // what the children take, padding included
  void mark() { m_marked = true; }                    // arrange() again before the next drawing
  void switchedOn() override;
  void switchedOff() override;
  BOOST_DESCRIBE_CLASS(Layout, (Component), (), (), ())
protected:
  std::vector<WidgetRect*> children() const;  // those that take a place
  virtual size_t settings() const = 0;        // some number that changes with what arrange() reads
private:
  friend class Layouts;
  size_t seen(LayoutAxis) const;
  size_t m_seen[2] = {};
  bool m_marked = true;
};

class LineLayout : public Layout {
public:
  bool vertical = false;
  float spacing = 0;
  Edges padding;
  Align align = Align::TopLeft;

  void arrange(LayoutAxis) override;
  float contentLength(LayoutAxis) const override;
  BOOST_DESCRIBE_CLASS(LineLayout, (Layout), (vertical, spacing, padding, align), (), ())
protected:
  size_t settings() const override;
};

// Fixed columns fill row by row, fixed rows column by column; free ones wrap at the rectangle's width.
class CellGrid : public Layout {
public:
  enum Fixed { Columns, Rows, Free };
  Vec2 cell{100, 100}, spacing;
  Fixed fixed = Columns;
  int count = 1;
  Edges padding;
  Align align = Align::TopLeft;

  void arrange(LayoutAxis) override;
  float contentLength(LayoutAxis) const override;
  BOOST_DESCRIBE_NESTED_ENUM(Fixed, Columns, Rows, Free)
  BOOST_DESCRIBE_CLASS(CellGrid, (Layout), (cell, spacing, fixed, count, padding, align), (), ())
protected:
  size_t settings() const override;

private:
  struct Size {
    int columns, rows;
  };
  Size sizeFor(int children) const;
};

// Child i of n stands at startAngle + i (maxAngle - minAngle) / n degrees, counter-clockwise from the right.
class RingLayout : public Layout {
public:
  float radius = 100, startAngle = 0, minAngle = 0, maxAngle = 360;
  void setRadius(float);  // each of these lays out at once
  void setStartAngle(float);
  void setAngles(float low, float high);

  void arrange(LayoutAxis) override;
  float contentLength(LayoutAxis) const override { return radius * 2; }
  BOOST_DESCRIBE_CLASS(RingLayout, (Layout), (radius, startAngle, minAngle, maxAngle), (), ())
protected:
  size_t settings() const override;

private:
  void arrangeBoth();
};

// The size that a layout gives its object; -1: none on this axis.
class SizeHint : public Component {
public:
  Vec2 preferred{-1, -1};
  BOOST_DESCRIBE_CLASS(SizeHint, (Component), (preferred), (), ())
};

// The object takes the size of its text or of its laid-out children.
class HugContent : public Component {
public:
  bool width = false, height = false;
  float widest = 0;  // 0: without limit; a text wraps there
  void switchedOn() override;
  void switchedOff() override;
  BOOST_DESCRIBE_CLASS(HugContent, (Component), (width, height, widest), (), ())
};

float preferredLength(const WidgetRect&, LayoutAxis);  // what a layout would give it
void layoutLater(WidgetRect&);
void layoutNow(WidgetRect&);  // it and everything below, inside the call

}  // namespace platform
