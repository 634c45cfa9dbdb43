// Lists what the player can exchange during an event. An offer takes one thing, or several in a collection event.
#pragma once
#include "ui/events/EventPage.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

// Page with one row for each offer. The rows hold copies of the figures, and Draw() builds them
// afresh each time.
class EventExchangePage final : public EventPage {
public:
    // Carries all that a Block draws and most of what the exchange popup is given. The lists
    // needs, held and isEnough run in parallel: the same index means the same need.
    struct Offer {
        EnumResourcePoint counter{};  // counts the exchanges made
        ObjID reward = {};
        std::vector<ObjID> needs = {};
        std::int64_t made = 0, limit = 0;
        std::vector<std::int64_t> held = {};  // amount held of each need
        std::vector<bool> isEnough = {};
        // isPayable covers the needs taken together, while isEnough tells them apart for the color
        // of each count.
        bool isPayable = false, isCollection = false;

        // With a limit of 5, the offer is left at 4 made and gone at 5.
        bool IsLeft() const { return made < limit; }
        bool operator==(const Offer&) const = default;
    };
    class Block : public UISheetBlock<Offer> {
    public:
        static constexpr const char* OBJECTID = "Sheetblock";
        struct Need {
            BoundGroup<ItemSlot> slot{"slot"};
            Bound<Label> lblCount{"lblCount"};
        };
        BoundGroup<ItemSlot> m_RewardItemSlot{"m_RewardItemSlot"};
        Bound<Label> m_lblRewardItemName{"m_lblRewardItemName"}, m_lblLimitCount{"m_lblLimitCount"};
        // Four places, so a fifth need of an offer would not be drawn.
        BoundGroups<Need> needs{"need", 4};
        Bound<Button> m_btnExChange{"m_btnExChange"};
        Bound<SceneObject> m_go_soldOut{"m_go_soldOut"}, m_go_rewardEffect{"m_go_rewardEffect"};

    protected:
        // The click reaches the listener set in EventExchangePage::Bind(), together with the row's
        // Offer.
        void OnInitialized() override { NotifyOnClick(m_btnExChange); }
        void OnUpdatedBlock(const Offer& offer) override;
    };

    Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblSubTitle{"m_lblSubTitle"}, m_lblDetail{"m_lblDetail"};
    Bound<Label> m_lblRemainTime{"m_lblRemainTime"}, m_lblUserPoint{"m_lblUserPoint"};
    Bound<Sprite> m_sprIllust{"m_sprIllust"}, m_sprPointIcon{"m_sprPointIcon"};
    BoundList<SceneObject> m_goBGs{"m_goBGs", 11};  // by EnumTerritorySeasonType
    Bound<UISheet> m_Sheet{"m_Sheet"};

    void Bind(GUIDisplay& window) override;
    void Tick() override;

protected:
    void Draw(bool isChosen) override;

private:
    void OnExchange(const Offer& offer) const;
};

}  // namespace game
