// What the points of a live event bring, along a PointTrack, with the player's own points. A touch takes what waits.
//     rewards->Show(event.points, StepsOf(event), isChosen);
#pragma once
#include "ui/controls/Controls.h"
#include "ui/controls/PointTrack.h"
#include "ui/items/RewardFlights.h"

namespace game {
struct UI_POINT_REWARD_RECEIVE_NOTICE;

class EventRewardStrip final : public Component, WindowPart {
public:
    PointTrack track{"m_sheetReward", "m_pgRewardPoint"};
    Bound<Label> m_lblAccValue{"m_lblAccValue"};  // the player's points

    void Bind(GUIDisplay& window);
    template <class Row = GlowingStep>
    void Show(EnumResourcePoint points, std::vector<PointStep> steps, bool isChosen) {
        track.Show<Row>(std::move(steps), ShowPoints(points));
        if (isChosen) track.GoToWaiting();
    }
    // Without `rewards` the one that the step's tile shows. Steps that aren't here are another event's.
    void LetFly(const UI_POINT_REWARD_RECEIVE_NOTICE& granted, std::vector<ObjID> rewards = {},
                const RewardFlight& flight = {.immediately = true}) const;
    const PointStep* Next() const;  // the first that he hasn't reached; null for none

private:
    std::int64_t ShowPoints(EnumResourcePoint points);

    EnumResourcePoint m_points{};
};

}  // namespace game
