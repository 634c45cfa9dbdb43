// Lists the levels of the headquarters with a reward for each, and a second one for players with the event's package.
#pragma once
#include "ui/controls/RewardMark.h"
#include "ui/events/EventPage.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

class EventLadderPage final : public EventPage {
public:
    // One column of rewards for a step. Its items share a single state, so one mark and one button
    // serve them all; the defaulted comparison notices a change in either field.
    struct Track {
        std::vector<ObjID> rewards = {};
        AchievementRewardState state{};
        bool operator==(const Track&) const = default;
    };
    struct ItemData {
        std::int64_t achievement = 0, level = 0;
        // Each track carries its own state, so the normal rewards of a step can be at a different
        // stage than the premium ones.
        Track normal, premium;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "EventReward";
        struct TrackView {
            BoundGroups<ItemSlot> slots{"slot", 3};
            Bound<Button> btnSelect{"btnSelect"};  // lies below the slots
            RewardMark mark{"mark"};
            void Show(const Track& track) const;
        };
        Bound<Label> lblLevel{"lblLevel"};
        // Both groups use the same child names, such as "slot" and "btnSelect", and differ only by
        // the name of the group.
        BoundGroup<TrackView> normal{"normal"}, premium{"premium"};

    protected:
        void OnInitialized() override;
        void OnStateAppeared() override;
        // Runs the same code as the appearing of a block, so OnStateAppeared must also work on one
        // that is being switched off.
        void onDisable() override { OnStateAppeared(); }
        void OnUpdatedBlock(const ItemData& step) override;
    };

    Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblDesc{"m_lblDesc"}, m_lblUnLockInfo{"m_goLock/m_lblUnLockInfo"};
    Bound<SceneObject> m_goLock{"m_goLock"};
    Bound<Button> m_btnPurchase{"m_btnPurchase"};
    Bound<SceneObject> m_goGemPriceGroup{"m_btnPurchase/m_goGemPriceGroup"};
    // Lies below m_btnPurchase, as the price group does, so hiding the button hides the price too.
    Bound<Label> lblPrice{"m_btnPurchase/lblPrice"};
    Bound<UISheet> m_sheetReward{"m_sheetReward"};

    void Bind(GUIDisplay& window) override;

protected:
    void Draw(bool isChosen) override;

private:
    void ShowOffer();
    void OnClickPurchase() const;
};

}  // namespace game
