// Shows the decks of the arena, and lets players edit their own: a tap on a hero removes the hero, a tap on a free
// place opens the choice of heroes.
//     PvpDeckEditor editor{{.sheets = "sheet_myDeck", .powers = "lbl_myBattlePower", .fill = "btn_autoOrganization"}};
//     editor.Bind(*this, [this] { … });  // in OnBuilt; called whenever the deck has been drawn
//     editor.Edit(PvpDeck::LastAttack());
//     SendHandle::SendGS_GLOBALPVP_DECK_SET_REQ(editor.Deck());
#pragma once
#include <optional>

#include "model/battles/PvpDeck.h"
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"

namespace game {

struct PvpPlace {
    int part = 0, place = 0;
    std::optional<ShownHero> hero = {};
    bool isLocked = false;
    bool operator==(const PvpPlace&) const = default;
};
class PvpPlaceBlock : public UISheetBlock<PvpPlace> {
public:
    Bound<Sprite> spr_add{"spr_add"}, spr_locked{"spr_locked"};
    BoundGroup<HeroSlot> slot_hero{"slot_hero"};

protected:
    void OnUpdatedBlock(const PvpPlace& place) override;
};

class PvpDeckEditor : WindowPart {
public:
    struct Names {                    // of the editor's controls
        const char *sheets, *powers;  // one for each part
        const char* fill;             // the button that fills an empty deck, and empties any other
        bool isDefence = false;       // a tap on a locked place tells why, and the choice of heroes marks prisoners
    };
    explicit PvpDeckEditor(const Names& names);
    void Bind(GUIDisplay& window, std::function<void()> drawn = {});

    void Edit(const PvpDeck& deck);
    void Show();  // after heroes have changed, or places have been unlocked
    const PvpDeck& Deck() const { return m_deck; }

    BoundList<UISheet> sheets;
    BoundList<Label> powers;
    Bound<UIButtonEx> fill;

private:
    void OnTap(const PvpPlace& place);
    void OnFill();
    void Choose(int part);
    void ExplainLock(const PvpPlace& place);

    bool m_isDefence;
    std::function<void()> m_drawn;
    Ref<GUIDisplay> m_window;
    PvpDeck m_deck;
};

}  // namespace game
