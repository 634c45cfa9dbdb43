// Shows an outpost of the player: its durability and the heroes stationed there. He can rename it, go there, or give it
// up.
//     Open<GUI_OutpostInfoWindow>({.outpost = id});
#pragma once
#include "core/Ptr.h"
#include "ui/controls/Controls.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"

namespace game {
// Declares the outpost window and the block that draws one row of its hero list. The controls are
// members bound to scene objects by name, and the only other state is the id in m_param, so
// outpost data is fetched through Outpost() when needed. The model types and the packet are merely
// declared here, as the header uses them only through pointers and references.
struct FODIsleOutpost;
struct HeroObj;
struct SquadObj;
namespace proto {
struct GS_FIELD_OUTPOST_CHANGE_NAME_ACK;
}

class GUI_OutpostInfoWindow final : public WindowDisplay, public IUseWindowTitleMenuBarToClose {
public:
    struct PARAM {
        ObjID outpost;
    };
    // Block reads both pointers without a check, so neither may be null. ShowHeroes keeps to this
    // by leaving out squads without a hero.
    struct ItemData {
        Ptr<const HeroObj> hero;
        Ptr<const SquadObj> squad;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "block";
        BoundGroup<HeroSlot> ui_HeroSlot{"ui_HeroSlot"};
        Bound<Label> lbl_Name{"lbl_Name"}, lbl_CPTitle{"lbl_CPTitle"}, lbl_CPValue{"lbl_CPValue"};
        Bound<ProgressBar> prog_CP{"prog_CP"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<Label> lbl_OutpostName{"lbl_OutpostName"}, lblLevelUI{"lblLevelUI"};
    Bound<Sprite> sprLevelUIBG{"sprLevelUIBG"}, spritePortrait_Building{"spritePortrait_Building"};
    Bound<Label> lbl_DurabilityTitle{"lbl_DurabilityTitle"}, lbl_Durability{"lbl_Durability"};
    Bound<ProgressBar> prog_Durability{"prog_Durability"};
    Bound<Label> lbl_HeroListTitle{"lbl_HeroListTitle"};
    Bound<UISheet> sht_Hero{"sht_Hero"};
    Bound<Button> btn_Coord{"btn_Coord"}, btn_ChangeName{"btn_ChangeName"};
    // The path leads to a label inside the btn_Coord button, so the button itself carries the
    // coordinates.
    Bound<Label> lbl_Coord{"btn_Coord/lbl_Coord"};
    Bound<UIButtonEx> btn_Discard{"btn_Discard"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    Ptr<const FODIsleOutpost> Outpost() const;  // null once it is gone
    void ShowAll();
    void ShowHeroes();
    void OnClickPlace();
    void OnClickDiscard();
    void OnClickRename();
    void Rename(const std::string& name);
    void OnRenamed(const proto::GS_FIELD_OUTPOST_CHANGE_NAME_ACK&);

    // OnBuilt passes this to NeedParam, and the window's lookups and requests take the outpost's
    // id from here.
    PARAM m_param;
};

}  // namespace game
