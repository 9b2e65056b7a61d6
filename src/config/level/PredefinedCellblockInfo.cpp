#include "config/level/PredefinedCellblockInfo.h"
#include "config/Mentions.h"

void PredefinedCellblockInfo::Describe(Description& info) {
    info.Fields<&PredefinedCellblockInfo::Type, &PredefinedCellblockInfo::CellBlock,
                &PredefinedCellblockInfo::TailDirectionList>();
}

PredefinedCellblockInfo PredefinedCellblockInfo::Parse(std::string_view text) {
    const Entry parts(text, 3, 3);
    PredefinedCellblockInfo info{.Type = parts.As<BlockType>(0)};
    for (const std::string_view direction : Split(parts[1], '_'))
        info.TailDirectionList.push_back(static_cast<Direction>(ReadNumber<int>(direction)));
    info.CellBlock = parts.Read<AssetName<TemplateFile>>(2).Find();
    return info;
}
