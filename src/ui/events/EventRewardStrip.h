// Shows the rewards for a live event's points on a PointTrack, and the player's points. A touch takes a waiting reward.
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
    // Lets the rewards of a step fly; without `rewards`, the one on the step's tile. Steps that aren't on this track
    // belong to another event and are ignored.
    void LetFly(const UI_POINT_REWARD_RECEIVE_NOTICE& granted, std::vector<ObjID> rewards = {},
                const RewardFlight& flight = {.immediately = true}) const;
    const PointStep* Next() const;  // the first that the player hasn't reached, or null

private:
    std::int64_t ShowPoints(EnumResourcePoint points);

    EnumResourcePoint m_points{};
};

}  // namespace game
