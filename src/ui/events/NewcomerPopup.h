// The base class of the popups for a player's first days in the game or in a part of it. Each day opens a tab with
// missions in groups, and all missions bring points for one row of rewards. The popups differ in a table:
//     GUI_EventNewPopup::GUI_EventNewPopup() : NewcomerPopup(kKind) {}
#pragma once
#include "core/Enums.h"
#include "engine/Animator.h"
#include "model/missions/ListedMission.h"
#include "ui/controls/SpineFigure.h"
#include "ui/events/EventRewardStrip.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {
template <class T>
class CacheValue;
struct UI_MISSION_REWARD_RECEIVE;
struct UserScheduleObj;
enum class eDynamicSlotCategory;

class NewcomerPopup : public PopupDisplay {
public:
    struct PARAM {
        EnumUserScheduleEvent eUserSchedule{};
        EnumEvent_UIType eUIType = EnumEvent_UIType::NoneEvent_UIType;
        EnumResourcePoint resourcePointKIND{};  // the points that the event counts
    };
    struct Tab {
        int index = 0;
        std::string title;
        bool isChosen = false;
        bool isLocked = false, unlocks = false;  // unlocks: shows the lock open when the player first sees the tab
        int waiting = 0;                         // rewards to take
        bool operator==(const Tab&) const = default;
    };
    class TabBlock final : public UISheetBlock<Tab> {
    public:
        Bound<Label> lbl_tab{"lbl_tab"}, lbl_tabNoticeCount{"obj_tabNotice/lbl_tabNoticeCount"};
        Bound<SceneObject> spr_tabSelect{"spr_tabSelect"}, spr_tabDisable{"spr_tabDisable"};
        Bound<SceneObject> obj_tabNotice{"obj_tabNotice"}, obj_tabLock{"obj_tabLock"};
        Bound<Animator> lock{"obj_tabLock"};

    protected:
        void OnUpdatedBlock(const Tab& tab) override;

    private:
        Routine Unlock();
        RoutineHandle m_unlocking;
    };
    class MissionBlock final : public UISheetBlock<ListedMission> {
    public:
        static constexpr const char* OBJECTID = "sheet_missionlist";
        enum { Take, Go };
        Bound<SceneObject> go_missionNormal{"go_missionNormal"}, go_missionProgress{"go_missionProgress"};
        Bound<Label> lbl_normalTitle{"go_missionNormal/lbl_normalTitle"};
        Bound<Label> lbl_progressTitle{"go_missionProgress/lbl_progressTitle"};
        Bound<Label> lbl_value{"go_missionProgress/lbl_value"};
        Bound<ProgressBar> prog_mission{"go_missionProgress/prog_mission"};
        Bound<Button> btn_receive{"btn_receive"}, btn_move{"btn_move"};
        Bound<SceneObject> btn_complete{"btn_complete"}, go_sheetDimmed{"go_sheetDimmed"}, go_FXRoot{"go_FXRoot"};
        BoundGroups<ItemSlot> itemSlots{"itemSlot", 4};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ListedMission& mission) override;
    };

    Bound<UISheet> MainTabList{"MainTabList"}, SubTabList{"SubTabList"};  // days, and groups of a day's missions
    Bound<Label> lbl_title{"lbl_title"}, lbl_detail{"lbl_detail"}, lbl_remainTime{"lbl_remainTime"};
    Bound<UISheet> sheet_missionList{"sheet_missionList"};
    Bound<EventRewardStrip> pointReward{"pointReward"};
    Bound<Button> btn_close{"btn_close"};
    Bound<TextureWidget> obj_TextureRoot{"obj_TextureRoot"};
    SpineFigure figure{"obj_spineRoot"};  // instead of the picture
    BoundList<SceneObject> tex_backGroundList{"tex_backGround", 5}, leftTextureObjectList{"leftTextureObject", 5};

protected:
    struct Look {  // of a day; the popup itself has the look of the first one
        std::string title, detail, picture, tab;
        std::vector<std::string> groups;
        bool isFigure = false;
        std::size_t background = 0, decoration = 0;  // 0: without a decoration
    };
    struct Kind {
        eDynamicSlotCategory shortcut;                                   // reported when the popup closes
        std::pair<EnumUserScheduleEvent, EnumUserScheduleEvent> events;  // the first and the last that fit the popup
        std::pair<EnumResourcePoint, EnumResourcePoint> points;
        CacheValue<int>&lastEvent, &lastDay, &lastTab, &lastSubTab;
        std::vector<Look> (*looks)(EnumUserScheduleEvent event, EnumEvent_UIType type);
        bool hasStage;  // with a clock, a background and characters
    };
    explicit NewcomerPopup(const Kind& kind) : m_kind(kind) {}
    template <class Rows>
    static std::vector<Look> LooksOf(const Rows& rows);

    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    using Days = std::vector<Ptr<const UserScheduleObj>>;
    Days OpenDays() const;
    void Begin();
    void Choose(const Days& days);
    void ShowTitle();
    void ShowAll();
    void ShowTabs(const Days& days);
    void ShowMissions(const Days& days);
    void ShowPoints();
    void ShowTime();

    void OnTab(Tab& tab);
    void OnSubTab(Tab& tab);
    void OnMission(ListedMission& mission, int wish);
    void OnMissionRewarded(const UI_MISSION_REWARD_RECEIVE& received);
    void OnStepRewarded(const UI_POINT_REWARD_RECEIVE_NOTICE& granted);

    const Kind& m_kind;
    PARAM m_param, m_event;  // m_param: as handed over; m_event: only what fits this popup
    std::vector<Look> m_looks;
    int m_tab = 0, m_subTab = 0;
    bool m_hasChosen = false;
    bool m_goesOn = true;  // scrolls to the first reward that waits
};

template <class Rows>
std::vector<NewcomerPopup::Look> NewcomerPopup::LooksOf(const Rows& rows) {
    std::vector<Look> looks;
    for (const auto& row : rows) {
        looks.push_back({.title = std::string(row.Title_TitleText),
                         .detail = std::string(row.Title_DecsText),
                         .picture = std::string(row.Title_LeftSpriteKey),
                         .tab = std::string(row.Main_ButtonText),
                         .groups = {row.Sub_ButtonTextList.begin(), row.Sub_ButtonTextList.end()},
                         .isFigure = row.Title_UseSpine,
                         .background = row.Title_Bg_ObjectIndex,
                         .decoration = row.Title_SubObjectIndex});
    }
    return looks;
}

}  // namespace game
