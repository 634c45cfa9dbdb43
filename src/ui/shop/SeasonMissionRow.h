// The missions of a season's pass as its window lists them: those with a waiting reward come first.
//     auto missions = SeasonMissions(EnumSeasonPassMissionType::Weekly, week);
//     sheet->ShowItems<SeasonMissionRow>(std::move(missions), &SeasonMission::kind);
#pragma once
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct SeasonMission {
    std::int64_t kind = 0;
    EnumSeasonPassMissionType type{};
    std::int32_t number = 0;  // of the day or week
    EnumMissionState state{};
    std::int64_t progress = 0, goal = 0;
    bool isPremium = false, isLocked = false;  // only for buyers of the pass; the player isn't one
    std::vector<ObjID> rewards;

    bool Waits() const;           // its reward can be taken
    std::int64_t Points() const;  // for the pass; 0: it brings none
    bool operator==(const SeasonMission&) const = default;
};
std::vector<SeasonMission> SeasonMissions(EnumSeasonPassMissionType type, std::int32_t number);

class SeasonMissionRow final : public UISheetBlock<SeasonMission> {
public:
    static constexpr const char* OBJECTID = "Mission_Block";
    Bound<Label> lbl_normalTitle{"lbl_normalTitle"}, lbl_detail{"lbl_detail"}, lbl_value{"lbl_value"};
    Bound<Button> btn_receive{"btn_receive"}, btn_move{"btn_move"};
    Bound<SceneObject> btn_complete{"btn_complete"}, go_sheetDimmed{"go_sheetDimmed"};
    Bound<SceneObject> go_CashLock{"go_CashLock"}, go_CashBg{"go_CashBg"}, go_FreeBg{"go_FreeBg"};
    Bound<SceneObject> go_FXRoot{"go_FXRoot"};
    BoundGroups<ItemSlot> itemSlots{"itemSlots", 3};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const SeasonMission& mission) override;
};

}  // namespace game
