// Makes items: books in market and headquarters, stones in the equipment factory, accelerators in the depot.
//     Open<GUI_KeyItemWindow>({.buildingPosition = building.BuildingPosition()});
#pragma once
#include "core/content/ContentValue.h"
#include "ui/base/BuildingView.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct BuildingObj;
struct DATA_BASE_INFO_USER_TIMEDTASK;
struct UserTimedTaskObj;

class GUI_KeyItemWindow final : public WindowDisplay, public IUseWindowTitleMenuBarToClose {
public:
    struct PARAM {
        std::int32_t buildingPosition = 0;
    };
    // The sheet draws one block for each of these, and m_selected keeps a craft, not a product, so
    // the craft is what tells which recipe is chosen.
    struct Recipe {
        ObjID craft, product;  // the craft's Value1 is how many it makes
        int openLevel = 0;     // building level that opens it; 0: open now
        // Compares every field, so a recipe whose openLevel goes from 5 to 0 counts as changed
        // although craft and product stay the same.
        bool operator==(const Recipe&) const = default;
    };
    class RecipeBlock : public UISheetBlock<Recipe> {
    public:
        BoundGroup<ItemSlot> itemSlot{"itemSlot"};

    protected:
        void OnUpdatedBlock(const Recipe& recipe) override;
        // Passes the sheet's selection on to the slot inside the wrapper. The two overrides must
        // stay mirror images, or a slot would keep its highlight after another one is chosen.
        void OnStateSelected() override { itemSlot->wrapper->SLOT().SetSelected(true); }
        void OnStateUnselected() override { itemSlot->wrapper->SLOT().SetSelected(false); }
    };
    struct Cost {
        ContentValue price;
        // A copy of the amount taken when the cost was built; it does not follow later changes by
        // itself.
        std::int64_t held = 0;
        // An exact match is enough: 30 held against a price of 30 is met, 29 is not.
        bool IsMet() const { return held >= price.Value; }
        // Held is part of the comparison, so the same price with 30 and then 40 in hand gives two
        // different costs.
        bool operator==(const Cost&) const = default;
    };
    class CostBlock : public UISheetBlock<Cost> {
    public:
        Bound<Label> lblRequirementValue{"lblRequirementValue"};
        Bound<Sprite> sprValue{"sprValue"}, sprCheck{"sprCheck"};

    protected:
        void OnUpdatedBlock(const Cost& cost) override;
    };

    Bound<UISheet> m_sheetItem{"m_sheetItem"}, m_sheetRequirement{"m_sheetRequirement"};
    Bound<Label> m_lblDesc{"m_lblDesc"}, m_lblSelectItem{"m_lblSelectItem"}, m_lblTime{"m_lblTime"};
    Bound<UIButtonEx> m_btnProduction{"m_btnProduction"}, m_btnCancel{"m_btnCancel"};
    // The path leads through the button, so this label is a child of m_btnProduction and is hidden
    // along with it.
    Bound<Label> m_lblBtn{"m_btnProduction/m_lblBtn"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    // Leaves the building view whatever the flag says, so no way of closing that comes through
    // here skips it.
    void OnClosed(bool) override { m_view.Leave(*this); }

private:
    using Task = Ptr<const UserTimedTaskObj>;
    // Points to const, as Task does: the window reads the building and its task through these
    // pointers but cannot change them.
    Ptr<const BuildingObj> Building() const;
    Task Work() const;  // null while it makes nothing
    std::vector<Recipe> Recipes() const;
    std::vector<ContentValue> Costs() const;  // of the chosen recipe, with all discounts
    std::int64_t Seconds() const;
    void ShowAll();
    void ShowRecipes();
    void ShowCosts();
    void ShowButtons();
    void ShowTime();

    void OnSelect(Recipe& recipe);
    void OnClickCost(Cost& cost);
    void OnClick_Production();
    void OnClick_Cancel();
    void Cancel();
    void OnTaskChanged(const DATA_BASE_INFO_USER_TIMEDTASK& changed);

    std::int32_t m_position = 0;
    ObjID m_selected;         // a craft
    std::int64_t m_work = 0;  // the task that is shown
    BuildingView m_view;
};

}  // namespace game
