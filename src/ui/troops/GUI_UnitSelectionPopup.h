// Lets the player pick kinds of units for the free places of a squad.
//     Open<GUI_UnitSelectionPopup>({.units = EnumCategory::Soldier, .count = 2, .candidates = …, .chosen = …});
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_UnitSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_UnitSelectionPopup final : public PopupDisplay {
public:
    struct Candidate {
        std::uint64_t unit = 0;
        std::int64_t left = 0;  // how many are still available
        bool isTaken = false;   // the squad has this kind already
    };
    struct PARAM {
        EnumCategory units{};  // units of other categories aren't offered
        int count = 0;         // how many kinds may be chosen
        std::vector<Candidate> candidates;
        std::function<void(const std::vector<std::uint64_t>& units)> chosen;  // the highest id first
    };
    struct Row {
        Candidate candidate;
        std::string life, damage, defense;
        bool selected = false, dimmed = false;
    };
    class Block : public UISheetBlock<Row> {
    public:
        BoundGroup<UnitSlot> unitSlot{"unitSlot"};
        Bound<Label> lblName{"lblName"};
        Bound<SceneObject> goSelected{"goSelected"};
        BoundList<Label> listLblStat{"listLblStat", 3};  // life, damage, defence

    protected:
        void OnUpdatedBlock(const Row& row) override;
    };
    Bound<UISheet> sheet{"sheet"};
    Bound<Label> lblContent{"lblContent"};
    Bound<UIButtonEx> btnOK{"btnOK"};

protected:
    void OnBuilt() override;

private:
    void Begin();
    void ShowUnits();
    void ShowChoice();
    void OnClickUnit(Row& row);
    void OnClickOK();

    PARAM m_param;
    std::vector<std::uint64_t> m_chosen;
};

}  // namespace game
