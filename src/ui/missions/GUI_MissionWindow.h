// Lists the daily missions, the main missions and the achievements, with rewards for the points that they bring. It
// opens on a tab with a reward to take, or else on one with missions to do.
#pragma once
#include "model/missions/ListedMission.h"
#include "ui/controls/Controls.h"
#include "ui/controls/PointTrack.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct UI_MISSION_REWARD_RECEIVE;

class GUI_MissionWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    enum { Daily, Main, Achievements, kTabs };

    class Block : public UISheetBlock<ListedMission> {
    public:
        static constexpr int kStars = 5;
        Bound<Label> lbl_title{"lbl_title"}, lbl_subTitle{"lbl_subTitle"}, lbl_progress{"lbl_progress"};
        BoundList<Sprite> spr_grade{"spr_grade", kStars};  // how important the mission is
        Bound<ProgressBar> progressBar{"progressBar"};
        BoundGroups<ItemSlot> itemSlot{"itemSlot", 4};
        Bound<UIButtonEx> button{"button"};
        Bound<Label> lbl_buttonTitle{"button/lbl_buttonTitle"}, lbl_condition{"lbl_condition"};
        Bound<Sprite> spr_hide{"spr_hide"};
        Bound<SceneObject> go_FxNode{"go_FxNode"};

    protected:
        void OnInitialized() override { NotifyOnClick(button); }
        void OnUpdatedBlock(const ListedMission& mission) override;
    };

    Tabs tabs{"m_btnCategories", nullptr, kTabs, "m_rdoCategories"};
    BoundList<Label> lbl_title{"lbl_title", kTabs}, lbl_completeCount{"lbl_completeCount", kTabs};
    Bound<UISheet> sheet_mainList{"sheet_mainList"};
    Bound<Label> lbl_emptyMain{"lbl_emptyMain"};
    Bound<Label> lbl_renewalTimeInfo{"lbl_renewalTimeInfo"};  // time until the day is over
    Bound<Label> lbl_messagebox{"lbl_messagebox"};            // the achievement that is closest to completion
    Bound<SceneObject> obj_ProgressRoot{"obj_ProgressRoot"};
    PointTrack points{"obj_ProgressRoot/sheet_progress", "obj_ProgressRoot/prg_rewardPoint"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    void ShowTabs();
    void ShowTime();
    void ShowNearest();
    void OnTab(int tab);
    void OnPress(ListedMission& mission);
    void OnTakeStep(PointStep& step);
    void OnRewarded(const UI_MISSION_REWARD_RECEIVE& rewarded);

    int m_tab = Main;
    int m_claimedRow = -1;  // row of the claimed mission; an effect plays there once the list has closed up
};

}  // namespace game
