// Lets the player choose the heroes who defend the base. A touch puts a hero into the first free place, or takes him
// out of the deck. All changes are sent to the server together.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/system/PopupDisplay.h"
#include "ui/troops/SquadRow.h"

namespace game {
namespace proto {
struct GS_SQUAD_DEFENCE_ACK;
}

class GUI_DefenceBasePopup final : public PopupDisplay {
public:
    struct Row {
        Ptr<const HeroObj> hero;  // null: a free place
        int slot = 0;             // 0: the hero isn't in the deck
        HeroUseStateData use;
        std::int64_t points = 0;  // command points that the hero's units take
        bool dimmed = false;
    };
    class Block : public UISheetBlock<Row> {
    public:
        Bound<SceneObject> goSlotParent{"goSlotParent"};
        BoundGroup<HeroSlot> heroSlot{"goSlotParent/heroSlot"};
        Bound<Sprite> spriteDimmed{"spriteDimmed"}, spriteBG{"spriteBG"};
        Bound<Label> lblName{"lblName"}, lblCP{"lblCP"};

    protected:
        void OnUpdatedBlock(const Row& row) override;
    };
    Bound<UISheet> sheetDeck{"sheetDeck"}, sheetRemain{"sheetRemain"};
    Bound<Label> lblDeckState{"lblDeckState"}, lblDeckBattlePower{"lblDeckBattlePower"};
    Bound<Label> lblRemainCount{"lblRemainCount"}, lbl_alignBtn{"btnSort/lbl_alignBtn"};
    Bound<UIButtonEx> btnSave{"btnSave"}, btnSort{"btnSort"}, btnClose{"btnClose"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    bool ConfirmToClose(const Button* pressed) override;

private:
    using Deck = std::vector<ObjID>;  // heroes by place; an empty id is a free place
    static Deck Saved();
    void ShowAll();
    void ShowOthersAnew();
    void Tick();
    void OnClickPlaced(Row& row);
    void OnClickOther(Row& row);
    void OnClickSort();
    HashMap<ObjID, std::int32_t> Changes() const;  // places by squad; 0: none
    void Save();
    void OnSaved(const proto::GS_SQUAD_DEFENCE_ACK& answer);

    Deck m_deck, m_saved, m_sent;
    SquadSort m_sort{};
};

}  // namespace game
