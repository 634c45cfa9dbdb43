// The rewards for an event's points side by side, and a bar below them that tells how far the player is. A touch takes
// what waits.
//     rewards->Show(event.points, StepsOf(event), isChosen);
#pragma once
#include "model/events/EventPoints.h"
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {
struct UI_POINT_REWARD_RECEIVE_NOTICE;

class EventRewardStrip final : public Component, WindowPart {
public:
    class Block : public UISheetBlock<PointStep> {
    public:
        static constexpr const char* OBJECTID = "sheetblock_reward";
        BoundGroup<ItemSlot> itemReward{"itemReward"};
        Bound<Label> lblPoint{"lblPoint"};

    protected:
        void OnUpdatedBlock(const PointStep& step) override;
    };
    Bound<UISheet> m_sheetReward{"m_sheetReward"};
    Bound<ProgressBar> m_pgRewardPoint{"m_pgRewardPoint"};
    Bound<Label> m_lblAccValue{"m_lblAccValue"};  // the player's points

    void Bind(GUIDisplay& window);
    void Show(EnumResourcePoint points, std::vector<PointStep> steps, bool isChosen);
    void LetFly(const UI_POINT_REWARD_RECEIVE_NOTICE& granted) const;
    const PointStep* Next() const;  // the first that he hasn't reached; null for none

private:
    EnumResourcePoint m_points{};
};

}  // namespace game
