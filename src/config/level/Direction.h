#pragma once

// The first four number the sides of a cell, its neighbours and the entries of a bounce table.
enum class Direction { None = -1, Up, Right, Down, Left, RightUp, RightDown, LeftUp, LeftDown };

constexpr Direction SideDirections[] = {Direction::Up, Direction::Right, Direction::Down, Direction::Left};
constexpr bool IsSide(Direction direction) { return direction >= Direction::Up && direction <= Direction::Left; }
constexpr int SideIndex(Direction side) { return static_cast<int>(side); }
constexpr Direction OppositeSide(Direction side) { return SideDirections[(SideIndex(side) + 2) % 4]; }
