// Makes missiles, one at a time, and shows how many the player has.
//     Open<GUI_MissileCenterWindow>({.KIND = missile});  // without a parameter: the last one that was made
#pragma once
#include "core/content/ContentValue.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"

namespace game {

struct UserTimedTaskObj;

class GUI_MissileCenterWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        std::int64_t KIND = 0;
    };
    struct Missile {
        std::int64_t kind = 0;
        // Does not own its text: it refers to the sprite key in the product table's row and must
        // not be used once that row is gone.
        std::string_view icon;
        std::int64_t held = 0;
        std::int64_t openLevel = 0;  // level of the required building
        // Comes from verifying the requirement itself, not from comparing openLevel with the
        // building, so the two are set separately.
        bool isOpen = false;
        // Includes held and isOpen, so a missile counts as changed when one more is in store or
        // its lock opens.
        bool operator==(const Missile&) const = default;
    };
    class MissileBlock : public UISheetBlock<Missile> {
    public:
        Bound<Sprite> sprIcon{"sprIcon"};
        // The level label lies inside goLock, so hiding the lock hides the level with it.
        Bound<Label> lblCount{"lblCount"}, lblLockLevel{"goLock/lblLockLevel"};
        Bound<SceneObject> goLock{"goLock"};

    protected:
        void OnUpdatedBlock(const Missile& missile) override;
    };
    struct Cost {
        ContentValue price;  // always a resource
        // The player's amount when the cost list was built; ShowChosen builds the list anew to
        // refresh it.
        std::int64_t held = 0;
        bool IsMet() const { return held >= price.Value; }
        bool operator==(const Cost&) const = default;
    };
    class CostBlock : public UISheetBlock<Cost> {
    public:
        Bound<Label> lblRequirementValue{"lblRequirementValue"};
        Bound<Sprite> sprValue{"sprValue"}, sprCheck{"sprCheck"}, sprGoto{"sprGoto"};
        Bound<UIButtonEx> btnGoto{"btnGoto"};

    protected:
        // A click travels through the sheet as ItemNotify, which OnBuilt binds to OnClickCost, so
        // the block needs no pointer to its window.
        void OnInitialized() override { NotifyOnClick(btnGoto); }
        void OnUpdatedBlock(const Cost& cost) override;
    };

    Bound<UISheet> m_sheetItemList{"m_sheetItemList"}, m_sheetRequirements{"m_sheetRequirements"};
    Bound<Label> m_lblMissileLevel{"m_lblMissileLevel"}, m_lblMissileName{"m_lblMissileName"};
    Bound<Label> m_lblMissileDesc{"m_lblMissileDesc"}, m_lblMissileSalvoCount{"m_lblMissileSalvoCount"};
    Bound<Label> m_lblMissileCount{"m_lblMissileCount"}, m_lblExecTime{"m_btnExec/m_lblExecTime"};
    Bound<UIButtonEx> m_btnExec{"m_btnExec"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    Ptr<const UserTimedTaskObj> Work() const;  // null while none is made
    std::vector<Missile> Missiles() const;
    // Asked twice, for the state of the button and again at the click, so a new condition belongs
    // in here and not in either caller.
    bool CanMake() const;
    void ShowAll();
    void ShowMissiles();
    void ShowCenter();
    void ShowChosen();
    void ShowModel();
    void ShowTime();
    void OnSelect(Missile& missile);
    void OnClickCost(Cost& cost);
    void OnClickExec();

    // The chosen missile. OnOpened sets it, OnSelect changes it, and the drawing, the check and
    // the request all read it.
    std::int64_t m_kind = 0;
    // The kind whose model was last asked for; 0 after opening, so that the first draw loads one.
    std::int64_t m_shownModel = 0;
};

}  // namespace game
