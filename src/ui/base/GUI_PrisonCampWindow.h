// The heroes whom the player has captured from others: they work for the player, are bailed out, or go free.
//     Open<GUI_PrisonCampWindow>();
#pragma once
#include "ui/base/BuildingView.h"
#include "ui/controls/Controls.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"

namespace game {

// A forward declaration is enough here, since the class only takes it by reference; code that
// reads its fields needs the full type.
struct PlunderObj;

class GUI_PrisonCampWindow final : public WindowDisplay, public IUseWindowTitleMenuBarToClose {
public:
    // One place in the camp, in one of three states: held by a prisoner, free, or still to be
    // added by a higher camp level.
    struct Cell {
        ObjID prisoner;     // empty: it is free
        int openLevel = 0;  // level of the camp that adds this cell; 0: it exists
        // Compares both fields, so two cells are equal only when the prisoner and the opening
        // level both match.
        bool operator==(const Cell&) const = default;
    };
    class Block : public UISheetBlock<Cell> {
    public:
        // The enum is unscoped, so its values convert without a cast to the int that OnButton
        // takes.
        enum Button { Release, Obtain, Bail };
        Bound<SceneObject> go_groupLock{"go_groupLock"}, go_groupEmpty{"go_groupEmpty"}, go_heroBG{"go_heroBG"};
        Bound<Label> lbl_lockLV{"go_groupLock/lbl_lockLV"};
        BoundGroup<HeroSlot> slot{"HeroSlot"};
        Bound<SceneObject> go_groupHero{"go_groupHero"}, go_groupButton{"go_groupButton"};
        Bound<Label> lbl_UserLv{"go_groupHero/lbl_UserLv"}, lbl_userName{"go_groupHero/lbl_userName"};
        Bound<Label> lbl_heroName{"go_groupHero/lbl_heroName"};
        Bound<SceneObject> go_groupImprisionNotice{"go_groupHero/go_groupImprisionNotice"};
        Bound<SceneObject> go_releaseNotice{"go_groupHero/go_releaseNotice"};
        Countdown release{"go_groupHero/lbl_releaseTime", "go_groupHero/prg_releaseTime"};
        Bound<UIButtonEx> btn_obtain{"go_groupButton/btn_obtain"}, btn_bail{"go_groupButton/btn_bail"};
        Bound<UIButtonEx> btn_release{"go_groupButton/btn_release"};
        // The obtain button has two faces: this one with an amount and a resource icon, and
        // go_inActiveObtain with a time.
        Bound<SceneObject> go_obtain{"go_groupButton/btn_obtain/go_obtain"};
        Bound<Label> lbl_ObtainValue{"go_groupButton/btn_obtain/go_obtain/lbl_ObtainValue"};
        Bound<Sprite> spr_ObtainResource{"go_groupButton/btn_obtain/go_obtain/spr_ObtainResource"};
        Bound<SceneObject> go_inActiveObtain{"go_groupButton/btn_obtain/go_inActiveObtain"};
        Bound<Label> lbl_inActiveObtainTime{"go_groupButton/btn_obtain/go_inActiveObtain/lbl_inActiveObtainTime"};
        Bound<Label> lbl_cost{"go_groupButton/btn_bail/lbl_cost"};
        // Public, while ShowPrisoner is private, so code outside the block can refresh the times
        // without a full OnUpdatedBlock.
        void ShowTimes();

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const Cell& cell) override;

    private:
        // Takes a reference, so the caller must have found the prisoner's object first; a free
        // cell has none to pass.
        void ShowPrisoner(const PlunderObj& prisoner);
    };

    Bound<UISheet> sheet_list{"sheet_list"};
    Bound<UIButtonEx> btn_AcquireAll{"btn_AcquireAll"};
    Bound<Label> _lbl_PrisonerQuantity{"_lbl_PrisonerQuantity"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    // The view is left on every close, whatever the flag says.
    void OnClosed(bool) override { m_view.Leave(*this); }

private:
    // Returns a new list by value and changes nothing in the window, so it can be called again for
    // each drawing.
    std::vector<Cell> Cells() const;
    void ShowAll();
    void Tick();
    void OnButton(Cell& cell, int button);
    // The ID comes by value, so it stays valid even if the cell it was read from is replaced
    // meanwhile.
    void Release(ObjID prisoner);
    void OnClick_AcquireAll();

    BuildingView m_view;
};

}  // namespace game
