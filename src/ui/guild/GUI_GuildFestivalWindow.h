// The guild's festival: the rank that the guild has reached, the rewards of each rank, and the ranking of members; and
// the board of missions, of which each member takes one at a time.
#pragma once
#include "model/guild/GuildFestivalContainer.h"
#include "ui/controls/Controls.h"
#include "ui/guild/GuildLogInfo.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/WindowDisplay.h"

namespace game {

// Both pages belong to one window and are kept up to date together, whichever tab is open. The
// window holds little state of its own: the open tab and the selected slot. Ranks, points and
// missions are read from the model each time they are drawn.
class GUI_GuildFestivalWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    // The order has to match the pages of tabs, shifted by one for None.
    enum class Selector { None, FestivalInfo, FestivalMission };
    struct PARAM {  // set only by the back button
        Selector selector = Selector::FestivalInfo;
    };
    // What a row shows is worked out in ShowRank, so RankBlock itself needs no access to the
    // model.
    struct RankData {
        std::int64_t rank = 0;
        std::vector<ObjID> rewards;
        bool isTaken = false, canTake = false;
        bool operator==(const RankData&) const = default;
    };
    class RankBlock : public UISheetBlock<RankData> {
    public:
        Bound<Label> lbl_Rank{"lbl_Rank"};
        // The reward list is filled after choices have been expanded into their options.
        BoundGroups<ItemSlot> slots{"slot", 5};
        Bound<SceneObject> go_Taken{"go_Taken"};
        Bound<UIButtonEx> btn_Reward{"btn_Reward"};

    protected:
        // Sends clicks on the button to the window as ItemNotify, where OnClickRank receives the
        // row's data.
        void OnInitialized() override { NotifyOnClick(btn_Reward); }
        void OnUpdatedBlock(const RankData& row) override;
    };
    // The slot must not be null: Number() serves as sort key and row key and dereferences it
    // without a test.
    struct MissionData {
        Ptr<const GuildFestivalMissionObj> slot;
        bool isSelected = false;
        std::int64_t Number() const { return slot->SlotNumber; }
    };
    class MissionBlock : public UISheetBlock<MissionData> {
    public:
        Bound<Sprite> spr_Icon{"spr_Icon"};
        Bound<Label> lbl_Name{"lbl_Name"}, lbl_Point{"lbl_Point"}, lbl_User{"lbl_User"}, lbl_Progress{"lbl_Progress"};
        // Used for two different waits, the time left for a mission and the cooldown of a slot.
        Countdown time{"lbl_Time", "prog_Time", Countdown::Style::Digital, Countdown::Bar::Empties};
        Bound<SceneObject> go_Selected{"go_Selected"}, go_Ready{"go_Ready"}, go_Processing{"go_Processing"},
            go_Cooldown{"go_Cooldown"}, go_Completed{"go_Completed"};

    protected:
        void OnUpdatedBlock(const MissionData& row) override;
    };

    // The first page holds the ranks and the member ranking, the second the missions. The labels
    // above the go_Page paths are shared by both.
    Tabs tabs{"btn_Tab", "go_Page", 2};
    Bound<Label> lbl_Time{"lbl_Time"}, lbl_NextTime{"lbl_NextTime"};  // until this festival ends; until the next
    Bound<Sprite> spr_Point{"spr_Point"};
    Bound<Label> lbl_MyPoint{"lbl_MyPoint"};
    BoundGroup<GuildLogInfo> logInfo{"logInfo"};

    // These describe the guild's rank and points; the player's own points are in lbl_MyPoint.
    Bound<Label> lbl_Rank{"go_Page0/lbl_Rank"}, lbl_NextRank{"go_Page0/lbl_NextRank"},
        lbl_RankPoint{"go_Page0/lbl_RankPoint"}, lbl_TotalPoint{"go_Page0/lbl_TotalPoint"};
    Bound<ProgressBar> prog_RankPoint{"go_Page0/prog_RankPoint"};
    Bound<UISheet> sheetRanks{"go_Page0/sheetRanks"}, sheetMembers{"go_Page0/sheetMembers"};
    Bound<UIButtonEx> btn_PointReward{"go_Page0/btn_PointReward"};  // for the player's own points
    Bound<SceneObject> go_PointNew{"go_Page0/btn_PointReward/go_New"};
    Bound<Label> lbl_PointNew{"go_Page0/btn_PointReward/go_New/lbl_New"};

    Bound<UISheet> sheetMissions{"go_Page1/sheetMissions"};
    Bound<Label> lbl_TryCount{"go_Page1/lbl_TryCount"};
    // Start and remove use the selected slot, while give up and reward use the mission that the
    // player holds.
    Bound<UIButtonEx> btn_Start{"go_Page1/btn_Start"}, btn_GiveUp{"go_Page1/btn_GiveUp"},
        btn_Remove{"go_Page1/btn_Remove"}, btn_Charge{"go_Page1/btn_Charge"}, btn_Reward{"go_Page1/btn_Reward"};

    void SetSelector(Selector selector);
    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    using Slot = Ptr<const GuildFestivalMissionObj>;
    void Begin();
    void OnTab(int tab);
    void PassTime();
    void ShowLog();
    void OnClickLog();

    void ShowRank();
    void ShowMembers();
    void OnClickRank(RankData& row);
    // Called from the reward popup, after the window has been found to be still open.
    void OfferAll(std::int32_t rank, std::int64_t gems);
    void TakeAll(std::int32_t rank);
    void OnRankReward(const DATA_BASE_INFO_GUILD_FESTIVAL_RANK_REWARD& taken);
    void OnClickPointReward();

    void ShowMissions();
    void OnClickMission(MissionData& row);
    Slot Selected() const;
    void OnClickStart();
    // The two numbers together identify the mission that the player agreed to; isAcceptAbandon is
    // true if one was already held at that time.
    void Start(std::int64_t slot, std::int64_t mission, bool isAcceptAbandon);
    void OnClickGiveUp();
    // wasCompleted is the state when the question was put; a different state now cancels the
    // request.
    void GiveUp(std::int64_t slot, std::int64_t mission, bool wasCompleted);
    void OnClickRemove();
    void Remove(std::int64_t slot, std::int64_t mission);
    void OnClickCharge();
    void Charge();
    void OnClickReward();
    // Only the animation; the player's points in the model are not changed by it.
    void FlyPoints(const GuildFestivalMissionObj& slot);

    // Taken when the window opens and then updated with each change of tab, so it always names the
    // tab to come back to.
    PARAM m_param;
    std::int64_t m_slot = 0;  // the selected slot; 0: none
};

}  // namespace game
