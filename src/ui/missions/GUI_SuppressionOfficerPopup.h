// Lets the player choose who leads the deck of an explore battle.
//     Open<GUI_SuppressionOfficerPopup>({.deck = deck, .chosen = [this](int place) { … }});
#pragma once
#include <functional>

#include "model/missions/ExploreDeck.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/missions/OfficerCard.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

// Holds a deck, a callback and the place chosen so far. Begin takes the deck's leader as the first
// choice, clicks on the sheet replace it, and OnClickConfirm reports it through the callback. Each
// draw turns the deck's places into ItemData rows, which Block shows as a hero card or as an empty
// place.
class GUI_SuppressionOfficerPopup final : public PopupDisplay {
public:
    struct PARAM {
        ExploreDeck deck;
        // Must be set by the opener, since it is called without a check and an empty std::function
        // throws.
        std::function<void(int place)> chosen;
    };
    struct ItemData {
        int place = 0;
        ExploreDeck::Hero hero;
        bool isLeader = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        Bound<SceneObject> obj_empty{"obj_empty"}, obj_sprite_select{"obj_sprite_select"};
        BoundGroup<OfficerCard> card{"obj_select"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheet_hero{"sheet_hero"};
    Bound<UIButtonEx> btn_Confirm{"btn_Confirm"}, btn_Cancel{"btn_Cancel"};
    Bound<Label> lbl_Confirm{"btn_Confirm/lbl_Confirm"};

protected:
    void OnBuilt() override;

private:
    void Begin() { m_leader = m_param.deck.LeaderPlace(); }
    void ShowAll();
    void OnClickHero(ItemData& item);
    void OnClickConfirm();

    PARAM m_param;
    // A place in the deck, not a hero's kind.
    int m_leader = 0;
};

}  // namespace game
