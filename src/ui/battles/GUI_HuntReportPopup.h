// Reports the player's fights against monsters since the last report: in total, and for each kind of monster.
#pragma once
#include <map>

#include "ui/battles/AwayReport.h"
#include "ui/controls/Controls.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

// Declares a popup with two tab pages: the controls for the totals lie below go_Root0 and the list
// of single hunts below go_Root1. Outcome, Monster and Reward are plain rows, and for each of them
// there is a block class that binds its controls by name and receives the row in OnUpdatedBlock.
// Opening, refreshing and forgetting the report go through the overrides of AwayReportPopup.
class GUI_HuntReportPopup final : public AwayReportPopup {
public:
    // The values double as page numbers: Total is 0 and belongs to go_Root0, Hunts is 1 and
    // belongs to go_Root1. Reordering them would swap the pages.
    enum Tab { Total, Hunts };
    using Resources = std::map<EnumResourcePoint, std::int64_t>;

    struct Outcome {  // the title above a monster
        std::int64_t monster = 0;
        bool won = false;
        int count = 0;
        std::int64_t lastTime = 0;
        // Compares all four fields, so two rows that differ only in lastTime are unequal. A field
        // added later joins the comparison by itself.
        bool operator==(const Outcome&) const = default;
    };
    struct Monster {
        std::int64_t kind = 0;
        bool won = false, hasPenalty = false;
        Resources resources = {};
        bool operator==(const Monster&) const = default;
    };
    struct Reward {
        std::int64_t monster = 0;
        ObjID reward;
        bool operator==(const Reward&) const = default;
    };

    // Serves both the totals page and the block of a single monster, so a control added here must
    // exist in both places of the scene.
    struct ResourceSlot {
        Bound<Sprite> spr_resource{"spr_resource"};
        Bound<Label> lbl_resource{"lbl_resource"};
    };
    // Sizes both groups of resource slots, the one for the totals and the one in MonsterBlock.
    static constexpr int kResources = 4;  // food, oil, iron and dollars

    class OutcomeBlock final : public UISheetBlock<Outcome> {
    public:
        static constexpr const char* OBJECTID = "block_title";
        Bound<Sprite> spr_titleBG{"spr_titleBG"};
        Bound<Label> lbl_title{"lbl_title"}, lbl_receiveTime{"lbl_receiveTime"};

    protected:
        void OnUpdatedBlock(const Outcome& outcome) override;
    };
    class MonsterBlock final : public UISheetBlock<Monster> {
    public:
        static constexpr const char* OBJECTID = "block_target";
        Bound<Sprite> spr_target{"spr_target"}, spr_levelBG{"spr_levelBG"};
        Bound<Label> lbl_name{"lbl_name"}, lbl_level{"lbl_level"};
        Bound<Label> lbl_exp{"lbl_exp"}, lbl_officerExp{"lbl_officerExp"};
        BoundGroups<ResourceSlot> resourceSlots{"resourceSlots", kResources};
        Bound<SceneObject> obj_Penalty{"obj_Penalty"};

    protected:
        void OnUpdatedBlock(const Monster& monster) override;
    };
    class RewardBlock final : public UISheetBlock<Reward> {
    public:
        static constexpr const char* OBJECTID = "block_item";
        BoundGroup<ItemSlot> itemSlot{"itemSlot"};
        Bound<Label> lbl_itemName{"lbl_itemName"}, lbl_itemCount{"lbl_itemCount"};

    protected:
        void OnUpdatedBlock(const Reward& reward) override;
    };

    // The 2 must match the number of values in Tab and of go_Root pages.
    Tabs tabs{"btn_Tab", "go_Root", 2};
    Bound<Label> lbl_huntingCount{"go_Root0/lbl_huntingCount"};
    Bound<Label> lbl_expCount{"go_Root0/lbl_expCount"}, lbl_officerExpCount{"go_Root0/lbl_officerExpCount"};
    // The path keeps this group apart from the one of the same name inside MonsterBlock.
    BoundGroups<ResourceSlot> resourceSlots{"go_Root0/resourceSlots", kResources};
    Bound<UISheet> sheetList_reward{"go_Root0/sheetList_reward"};
    Bound<Label> lbl_DeadSoldierUnit{"go_Root0/lbl_DeadSoldierUnit"};
    Bound<Label> lbl_DeadVehicleUnit{"go_Root0/lbl_DeadVehicleUnit"};
    Bound<Label> lbl_DeadAircraftUnit{"go_Root0/lbl_DeadAircraftUnit"};
    Bound<UISheet> sheetList_huntDetail{"go_Root1/sheetList_huntDetail"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void Forget() const override;

private:
    void ShowTotal();
    void ShowHunts();
    void OnTab(int tab);
};

}  // namespace game
