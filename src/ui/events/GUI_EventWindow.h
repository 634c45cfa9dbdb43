// Lists the live events in groups that fold, and shows the page of one event beside the list.
//     GUI_EventWindow::OpenUI(event);  // without an event, the window chooses one
#pragma once
#include "ui/events/EventChainPage.h"
#include "ui/events/EventGuidePage.h"
#include "ui/events/EventLadderPage.h"
#include "ui/events/EventMissionsPage.h"
#include "ui/events/EventPurchasePage.h"
#include "ui/events/EventWarPage.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"

namespace game {
struct DATA_BASE_INFO_ACHIEVEMENT_EVENT;
struct UI_MISSION_REWARD_RECEIVE;

class GUI_EventWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        ObjID eventID;
    };
    static GUI_EventWindow* OpenUI(const ObjID& eventID = {});  // null, with a notice, while on another server

    struct Row {  // a group's title, or an event below it
        std::int32_t group = 0;
        bool isUnfolded = false;
        int rewards = 0;
        LiveEvent event = {};
        bool isChosen = false;

        std::pair<std::int32_t, ObjID> Key() const { return {group, event.id}; }
        bool operator==(const Row&) const = default;
    };
    class Block : public UISheetBlock<Row> {
    public:
        struct Title {
            Bound<Label> Label_Category{"Label_Category"}, m_lblNoticeCount{"m_goNotice/m_lblNoticeCount"};
            Bound<Sprite> Spr_Arrow{"Spr_Arrow"};
            Bound<SceneObject> m_goNotice{"m_goNotice"};
        };
        struct Tab {
            Bound<Label> lblType{"lblType"}, lblTitle{"lblTitle"};
            Bound<SceneObject> m_goComplete{"m_goComplete"}, m_goSelect{"m_goSelect"}, m_goNewMark{"m_goNewMark"};
            Bound<Label> m_lblNewMark{"m_goNewMark/m_lblNewMark"};
            Bound<Sprite> sprLeft{"sprLeft"}, sprRight{"sprRight"}, sprSquare{"sprSquare"};
            Bound<TextureWidget> texture{"texture"};
        };
        BoundGroup<Title> title{"title"};
        BoundGroup<Tab> tab{"tab"};

    protected:
        void OnUpdatedBlock(const Row& row) override;

    private:
        void ShowTab(const LiveEvent& event);
    };

    Bound<UISheet> m_sheetMenu{"m_sheetMenu"};
    Bound<EventMissionsPage> NewHeroEvent{"NewHeroEvent"};
    Bound<EventPurchasePage> Buy_Event{"Buy_Event"};
    Bound<EventGuidePage> BegginerGuide{"BegginerGuide"};
    Bound<EventWarPage> TotalWarEvent{"TotalWarEvent"};
    Bound<EventLadderPage> Commander_Upgrade{"Commander_Upgrade"};
    Bound<EventChainPage> Step3Event{"Step3Event"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void AskAgain();
    void Begin();
    EventPage* PageOf(EnumEvent_UIType look) const;  // null for an event that only has its place in the list
    void ShowEvents();
    void ShowList(const std::vector<LiveEvent>& events);
    void ShowPage(const LiveEvent& event);
    void OnTapRow(const Row& row);
    void OnMissionRewarded(const UI_MISSION_REWARD_RECEIVE& received);
    void OnStepRewarded(const UI_POINT_REWARD_RECEIVE_NOTICE& granted);
    void OnAchievementRewarded(const DATA_BASE_INFO_ACHIEVEMENT_EVENT& changed);
    void Tick();

    PARAM m_param;
    ObjID m_wanted, m_shown;  // ids of events
    Ref<EventPage> m_page;    // page of the shown event
};

}  // namespace game
