#pragma once
#include "config/level/Direction.h"

enum class BlockType { Bouncer, Unit, Pipe, Other };

// A piece that a designer put on a cell or into the shop: "1:0_2:units/Turret" is a turret with tails up and down.
struct PredefinedCellblockInfo {
    static void Describe(Description& info);
    static PredefinedCellblockInfo Parse(std::string_view text);
    bool IsUnit() const { return Type == BlockType::Unit; }

    BlockType Type = BlockType::Bouncer;
    Ref<TemplateFile> CellBlock;
    std::vector<Direction> TailDirectionList;  // of a unit
};
