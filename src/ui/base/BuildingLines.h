// What a building does at a level, in lines: its capacity, its output, what it newly makes. With the next step beside
// it each line tells the change.
//     sheet.Show(BuildingLines(kind, {level, 0}));
//     sheet.Show(BuildingLines(kind, now, next));
#pragma once
#include <optional>

#include "model/player/ExLV.h"
#include "ui/sheets/UISheet.h"

namespace game {

struct BuildingLine {
    std::string title, value, change;  // a title alone describes something
    std::string after = {};            // the value that the next step has
    bool isSpecial = false;            // with a star
    bool isNew = false;
};
// Of a step alone, new is what the level before it lacks.
std::vector<BuildingLine> BuildingLines(eBuildingKind kind, const ExLV& step, const std::optional<ExLV>& next = {});
// Of a level that it has just reached: each value with the one before, changed or not, then what is new.
std::vector<BuildingLine> NewLevelLines(eBuildingKind kind, int level);

class BuildingLineBlock : public UISheetBlock<BuildingLine> {
public:
    Bound<Label> lblTitle{"lblTitle"}, lblValue{"lblValue"}, lblAfterValue{"lblAfterValue"}, lblDesc{"lblDesc"};
    Bound<Label> lblNew{"lblNew"};
    Bound<Sprite> sprStar{"sprStar"};

protected:
    void OnUpdatedBlock(const BuildingLine& line) override;
};

// The lines, or one text in their place when there is none.
class BuildingLineSheet {
public:
    BuildingLineSheet(const char* name, const char* single) : sheet(name), text(single) {}
    void Show(std::vector<BuildingLine> lines, const std::string& otherwise = {}) const;
    Bound<UISheet> sheet;
    Bound<Label> text;
};

}  // namespace game
