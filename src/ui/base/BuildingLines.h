// What a building does at a level, line by line: its capacity, its output, what it can newly make. With a next step,
// each line also tells the change.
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
// Without `next`, whatever the previous level lacks counts as new.
std::vector<BuildingLine> BuildingLines(eBuildingKind kind, const ExLV& step, const std::optional<ExLV>& next = {});
// For a level that has just been reached: each value with its previous one, changed or not, then what is new.
std::vector<BuildingLine> NewLevelLines(eBuildingKind kind, int level);

class BuildingLineBlock : public UISheetBlock<BuildingLine> {
public:
    Bound<Label> lblTitle{"lblTitle"}, lblValue{"lblValue"}, lblAfterValue{"lblAfterValue"}, lblDesc{"lblDesc"};
    Bound<Label> lblNew{"lblNew"};
    Bound<Sprite> sprStar{"sprStar"};

protected:
    void OnUpdatedBlock(const BuildingLine& line) override;
};

// Shows the lines, or a single text when there are none.
class BuildingLineSheet {
public:
    BuildingLineSheet(const char* name, const char* single) : sheet(name), text(single) {}
    void Show(std::vector<BuildingLine> lines, const std::string& otherwise = {}) const;
    Bound<UISheet> sheet;
    Bound<Label> text;
};

}  // namespace game
