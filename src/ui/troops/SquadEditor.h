// The panel in which the player changes the units that a hero leads. It does the editing itself; its window only
// redraws what it shows of that squad elsewhere.
//     SquadEditor editor{"m_SquadEditBinder"};
//     editor.Bind(this, &GUI_X::OnSquadEdited);  // in OnBuilt
//     editor.Edit(hero);                         // an empty id ends it, and hides the panel
//     editor.Refresh();                          // whenever squads or units have changed
//     if (const auto* squad = editor.Edited()) units.Show(UnitsOf(*squad));
//
//     Coming<bool> answer;                       // before the player leaves the squad
//     editor.AskToSave(answer);                  // without changes it answers at once
//     co_await answer.Come();
//     if (!*answer) co_return;                   // the player goes on editing
#pragma once
#include "core/jobs/Coming.h"
#include "model/troops/SquadEditData.h"
#include "ui/controls/CountSelector.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_UnitSlot.h"

namespace game {

class SquadEditor : WindowPart {
public:
    struct Row : TutorialSheetItem {  // its key is the unit; empty: a free place
        int place = 0;
        std::int64_t count = 0, most = 0, alone = 0;  // alone: how many the hero could lead without other kinds
        std::uint64_t Unit() const { return _TutorialKey.ContentID(); }
        bool operator==(const Row& other) const {
            return Unit() == other.Unit() && place == other.place && count == other.count && most == other.most &&
                   alone == other.alone;
        }
    };
    class Block : public UISheetBlock<Row> {
    public:
        enum { kRemoveOrChoose = -1 };  // any other notice is a new count
        BoundGroup<UnitSlot> unitSlot{"unitSlot"};
        Bound<Label> lblName{"lblName"};
        CountSelector count{{.slider = "sliderCount",
                             .minus = "btnMinus",
                             .plus = "btnPlus",
                             .input = "inputCount",
                             .sliderRoundsDown = true,
                             .stepsClick = false,
                             .sliderSounds = false,
                             .clearedIsLeast = true,
                             .tooManyIsRefused = true}};
        Bound<UIButtonEx> btnUnitRemove{"btnUnitRemove"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const Row& row) override;

    private:
        void OnCount(std::int64_t chosen);
        bool m_isDrawing = false;
    };
    struct Panel {
        Bound<Label> m_lblStatCC{"m_lblStatCC"}, m_lblSquadProduction{"m_lblSquadProduction"};
        Bound<Sprite> m_sprSquadIcon{"m_sprSquadIcon"};
        Bound<UISheet> m_sheetSquadEdit{"m_sheetSquadEdit"};
        Bound<UIButtonEx> m_btnAutoFill{"m_btnAutoFill"}, m_btnExecAdjust{"m_btnExecAdjust"};
        // A button to where such units are made, for windows that want to offer it
        Bound<UIButtonEx> m_btnUnitProduction{"m_btnUnitProduction"};
        Bound<SceneObject> m_fx_UnitProduction{"m_btnUnitProduction/m_fx_UnitProduction"};
    };

    explicit SquadEditor(const char* name) : panel(name) {}
    template <class D>
    void Bind(D* window, void (D::*onEdited)()) {
        BindControls(*window);
        m_onEdited = {window, onEdited};
    }
    void Edit(const ObjID& hero);
    void Refresh();
    const SquadEditData* Edited() const { return m_squad ? &*m_squad : nullptr; }  // null: no hero is being edited
    const ObjID& Hero() const { return m_hero; }
    bool HasChanges() const;  // that can be saved, and aren't being saved now
    void AskToSave(const Coming<bool>& answer);

    BoundGroup<Panel> panel;

private:
    void BindControls(GUIDisplay& window);
    void Show();
    void OnNotice(const SheetNotice& notice);
    void ChooseUnits();
    void Change(const std::function<void(SquadEditData&)>& change);
    void FillAutomatically();
    void Save();
    engine::Routine SaveAndAnswer(Coming<bool> answer);
    engine::Routine ShowOnceAnswered();

    Ref<GUIDisplay> m_window;
    Callable<void()> m_onEdited;
    ObjID m_hero;
    std::optional<SquadEditData> m_squad;
    std::optional<std::vector<ObjID>> m_sent;  // the units that are being saved
    engine::RoutineHandle m_waiting;
};

}  // namespace game
