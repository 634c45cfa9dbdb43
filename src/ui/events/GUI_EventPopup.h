// Lists the events with rules of their own (passes, collections, exchanges and roulettes) and shows the page of one.
//     Open<GUI_EventPopup>({.eventID = event});  // with an empty id, the popup chooses an event
#pragma once
#include "ui/events/EventExchangePage.h"
#include "ui/events/EventPassPage.h"
#include "ui/events/EventRoulettePage.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct DATA_BASE_INFO_ACHIEVEMENT_EVENT;

class GUI_EventPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID eventID;
    };
    struct Row {
        LiveEvent event;
        bool isChosen = false;
        const ObjID& Key() const { return event.id; }
        bool operator==(const Row&) const = default;
    };
    class Block : public UISheetBlock<Row> {
    public:
        Bound<SceneObject> m_goComplete{"m_goComplete"}, m_goNewMark{"m_goNewMark"}, m_goSelect{"m_goSelect"};
        Bound<Label> m_lblNewMark{"m_goNewMark/m_lblNewMark"}, m_lblTitle{"m_lblTitle"};
        Bound<Sprite> m_sprImage_Square{"m_sprImage_Square"};

    protected:
        void OnUpdatedBlock(const Row& row) override;
    };

    Bound<UISheet> m_sheetMenu{"m_sheetMenu"};
    Bound<Button> m_ExitButton{"m_ExitButton"};
    Bound<EventExchangePage> ExChange{"ExChange"};
    Bound<EventPassPage> ChallengePass{"ChallengePass"};
    Bound<EventRoulettePage> RouletteBoard{"RouletteBoard"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    EventPage* PageOf(EnumEvent_UIType look) const;
    void ShowEvents();
    void OnTapRow(const Row& row);
    void OnAchievementRewarded(const DATA_BASE_INFO_ACHIEVEMENT_EVENT& changed);
    void Tick();

    PARAM m_param;
    ObjID m_wanted, m_shown;  // ids of events
    Ref<EventPage> m_page;    // page of the shown event
};

}  // namespace game
