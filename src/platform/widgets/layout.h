// Widgets that place their children. Children stand in tree order; inactive ones take no place; scale never counts.
//
// A child's size, on each axis: its SizeHint, else what it hugs, else the size it has. A layout runs again, once before
// drawing, when children come, go, are switched or change size, when a text below changes, or when layoutLater() asks.
// What a layout drives, it wins.
#pragma once

#include "platform/ground/scene_object.h"

namespace platform {

class WidgetRect;

enum class Align { TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight };

// Everything that places children. The game may derive its own.
class Layout : public Component {
public:
  virtual void arrange(int axis) = 0;                  // 0: widths and x, 1: heights and y
  virtual Vec2 contentSize() const = 0;                // what the children take, padding included
  BOOST_DESCRIBE_CLASS(Layout, (Component), (), (), ())
};

class LineLayout : public Layout {
public:
  bool vertical = false;
  float spacing = 0;
  Edges padding;
  Align align = Align::TopLeft;
  void arrange(int axis) override;
  Vec2 contentSize() const override;
  BOOST_DESCRIBE_CLASS(LineLayout, (Layout), (vertical, spacing, padding, align), (), ())
};

// Fixed columns fill row by row, fixed rows column by column, free ones wrap at the rectangle's width.
class CellGrid : public Layout {
public:
  enum Fixed { Columns, Rows, Free };
  Vec2 cell{100, 100}, spacing;
  Fixed fixed = Columns;
  int count = 1;
  Edges padding;
  Align align = Align::TopLeft;
  void arrange(int axis) override;
  Vec2 contentSize() const override;
  BOOST_DESCRIBE_CLASS(CellGrid, (Layout), (cell, spacing, fixed, count, padding, align), (), ())
};

// Child i of n stands at startAngle + i (maxAngle - minAngle) / n degrees, counter-clockwise from the right.
class RingLayout : public Layout {
public:
  float radius = 100, startAngle = 0, minAngle = 0, maxAngle = 360;
  void setRadius(float);                               // each of these lays out at once
  void setStartAngle(float);
  void setAngles(float low, float high);
  void arrange(int axis) override;
  Vec2 contentSize() const override;
  BOOST_DESCRIBE_CLASS(RingLayout, (Layout), (radius, startAngle, minAngle, maxAngle), (), ())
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
  BOOST_DESCRIBE_CLASS(HugContent, (Component), (width, height), (), ())
};

Vec2 preferredSize(const WidgetRect&);                 // what a layout would give it
void layoutLater(WidgetRect&);
void layoutNow(WidgetRect&);                           // it and everything below, inside the call

}  // namespace platform
