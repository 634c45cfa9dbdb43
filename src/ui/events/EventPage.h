// The base class for the page of a live event. A window has a page for each look of events, and shows the one that
// suits the chosen event.
//     Bound<EventGuidePage> BegginerGuide{"BegginerGuide"};
//     BegginerGuide->Bind(*this);   // in OnBuilt
//     BegginerGuide->Show(event);   // whenever anything of it may have changed
//     BegginerGuide->Hide();        // also ends what is playing there
#pragma once
#include "model/events/LiveEvent.h"
#include "model/missions/ListedMission.h"
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"

namespace game {
struct UI_POINT_REWARD_RECEIVE_NOTICE;

void ShowEventTime(Label* label, std::int64_t endTime);  // shows the time left; endTime in seconds since 1970

class EventPage : public Component, protected WindowPart {
public:
    enum { kTake, kGo };  // what a touch on a mission's row may ask for

    virtual void Bind(GUIDisplay& window) { m_window = window; }
    void Show(const LiveEvent& event);
    virtual void Hide();
    virtual void Tick() {}      // twice a second
    virtual void AskAgain() {}  // after a login, when answers may be lost
    // The object that shows a mission's reward, which flies from there once it is taken; null while out of view.
    virtual const SceneObject* PlaceOfReward(std::int64_t /*mission*/) const { return nullptr; }
    virtual void OnStepRewarded(const UI_POINT_REWARD_RECEIVE_NOTICE& /*granted*/) {}

protected:
    virtual void Draw(bool isChosen) = 0;  // isChosen: the event was just chosen, not only updated
    const LiveEvent& Event() const { return m_event; }
    GUIDisplay& Window() const { return *m_window; }

    void ShowTimeLeft(Label* label) const { ShowEventTime(label, m_event.endTime); }
    void OpenNotice() const;
    void GoToTarget() const;
    void BindMissions(const Ref<UISheet>& sheet);   // rows of the sheet send kTake or kGo
    void Take(const ListedMission& mission) const;  // requests the reward that waits
    void GoTo(const ListedMission& mission) const;  // leads to where the mission is done, unless it is finished
    template <class Block>
    static Block* FindBlock(const UISheet& sheet, std::int64_t mission) {  // null while it is out of view
        return sheet.GetSheetBlockHandler<Block>(sheet.FindItemIndexByData<ListedMission>(
            [mission](const ListedMission& each) { return each.Kind() == mission; }));
    }

private:
    Ref<GUIDisplay> m_window;
    LiveEvent m_event;
};

}  // namespace game
