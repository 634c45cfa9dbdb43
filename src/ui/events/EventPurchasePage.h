// The page of an event that counts what the player buys: missions that bring points, and rewards for these points.
#pragma once
#include "ui/events/EventMissionLine.h"
#include "ui/events/EventPage.h"
#include "ui/events/EventRewardStrip.h"

namespace game {

class EventPurchasePage final : public EventPage {
public:
    Bound<Sprite> m_sprImage{"m_sprImage"};
    Bound<Label> m_lblTitleType{"m_lblTitleType"}, m_lblTitle{"m_lblTitle"};
    BoundList<Label> m_lblDesc{"m_lblDesc", 3};
    Bound<Button> m_btnNotice{"m_btnNotice"};
    Bound<UISheet> sheetMission{"sheetMission"};
    Bound<EventRewardStrip> rewards{"rewards"};

    void Bind(GUIDisplay& window) override;
    const SceneObject* PlaceOfReward(std::int64_t mission) const override;
    void OnStepRewarded(const UI_POINT_REWARD_RECEIVE_NOTICE& granted) override { rewards->LetFly(granted); }

protected:
    void Draw(bool isChosen) override;
};

}  // namespace game
