// Shows an event's missions as a chain of boxes that open one after the other, with one more reward at the end.
#pragma once
#include "ui/controls/KeptUIEffect.h"
#include "ui/events/EventFinalReward.h"
#include "ui/events/EventPage.h"

namespace game {

class EventChainPage final : public EventPage {
public:
    // One box of the chain. It remembers between redraws whether its reward was waiting, since a
    // mission's state alone can't tell a reward taken just now from one taken long ago.
    class Block : public UISheetBlock<ListedMission> {
    public:
        Bound<Button> m_btnBox{"m_btnBox"};
        Bound<Sprite> m_sprBox{"m_btnBox/m_sprBox"}, m_sprArrow{"m_sprArrow"};
        Bound<Label> m_lblMission{"m_lblMission"};
        KeptUIEffect effect{"m_objEffectSocket"};

    protected:
        void OnInitialized() override { NotifyOnClick(m_btnBox); }
        void OnStateAppeared() override;
        // Disabling does the same reset as appearing: it stops the opening and clears the effect,
        // so neither is left over when the block is shown again.
        void onDisable() override { OnStateAppeared(); }
        void OnUpdatedBlock(const ListedMission& mission) override;

    private:
        Routine Open();
        RoutineHandle m_opening;
        // Whether the mission waited at the last update. OnUpdatedBlock() must read it before
        // setting it anew.
        bool m_waited = false;
    };

    Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblDesc{"m_lblDesc"}, m_lblTime{"m_lblTime"}, m_lblNotice{"m_lblNotice"};
    Bound<Button> m_btnGo{"m_btnGo"};
    Bound<UISheet> sheetMission{"sheetMission"};
    Bound<ProgressBar> m_prgStep{"m_prgStep"};
    Bound<EventFinalReward> finalReward{"finalReward"};

    void Bind(GUIDisplay& window) override;
    void Tick() override { ShowTimeLeft(m_lblTime); }
    const SceneObject* PlaceOfReward(std::int64_t mission) const override;

protected:
    void Draw(bool isChosen) override;
};

}  // namespace game
