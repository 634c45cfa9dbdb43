// The rows of the page about gem mines in the guild's building window: the mines that the guild holds, what they yield,
// and the sum of their buffs.
//     ShowGuildMines(*sheetGemMine);
#pragma once
#include <array>

#include "core/Ptr.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"

namespace game {
struct GuildGemMineObj;

struct MineIncome {
    std::int64_t perHour = 0;
};
struct MineGains {  // two buffs side by side; the last row may have only one
    struct Gain {
        std::string title, value;
    };
    std::vector<Gain> gains;
};
struct MineHarvest {
    std::int64_t mines = 0, taken = 0;  // taken: by the player today
};
struct MineTitle {
    std::int64_t kind = 0;
    std::string_view nameKey;
};
struct MineRow {
    static constexpr std::size_t kMost = 7;
    std::int64_t kind = 0;
    int number = 0;  // index of the row's first mine among those of its kind
    std::string_view spriteKey;
    std::vector<Ptr<const GuildGemMineObj>> mines;
};
void ShowGuildMines(UISheet& sheet);

class MineIncomeBlock final : public UISheetBlock<MineIncome> {
public:
    static constexpr const char* OBJECTID = "sheetblock_Title_Buff";
    Bound<Label> lbl_GetDollar{"lbl_GetDollar"};

protected:
    void OnUpdatedBlock(const MineIncome& income) override;
};
class MineGainsBlock final : public UISheetBlock<MineGains> {
public:
    static constexpr const char* OBJECTID = "sheetblock_Buff";
    struct Half {
        Bound<SceneObject> root{""};
        Bound<Label> lbl_Buff{"lbl_Buff"}, lbl_BuffNumber{"lbl_BuffNumber"};
    };
    BoundGroups<Half> halves{"go_Buff", 2};

protected:
    void OnUpdatedBlock(const MineGains& row) override;
};
class MineHarvestBlock final : public UISheetBlock<MineHarvest> {
public:
    static constexpr const char* OBJECTID = "sheetblock_Title_Status";
    Bound<Label> lbl_HaveTitle{"lbl_HaveTitle"}, lbl_GatherNumber{"lbl_GatherNumber"};
    Bound<Button> btn_DailyHarvestInfo{"btn_DailyHarvestInfo"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const MineHarvest& harvest) override;

private:
    void Explain();
};
class MineTitleBlock final : public UISheetBlock<MineTitle> {
public:
    static constexpr const char* OBJECTID = "sheetblock_GemMineName";
    Bound<Label> lbl_MineKind{"lbl_MineKind"};

protected:
    void OnUpdatedBlock(const MineTitle& title) override;
};
class MineRowBlock final : public UISheetBlock<MineRow> {  // a tap reports the mine's index in the row
public:
    static constexpr const char* OBJECTID = "sheetblock_GemMine";
    struct Mine {
        Bound<UIButtonEx> button{""};
        Bound<SceneObject> go_NewMark{"go_NewMark"};
        Bound<Label> lbl_Position{"lbl_Position"};
        Bound<Sprite> spr_IconMine{"spr_IconMine"};
    };
    BoundGroups<Mine> mines{"btn_GemMine", MineRow::kMost};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const MineRow& row) override;
};

}  // namespace game
