// The panel in which the player changes what one hero leads. It edits by itself; its window only redraws what it shows
// of that squad elsewhere.
//     SquadEditor editor{"m_SquadEditBinder"};
//     editor.Bind(this, &GUI_X::OnSquadEdited);  // in OnBuilt
//     editor.Edit(hero);                         // an empty id ends it, and hides the panel
//     editor.Refresh();                          // whenever the server has told of squads or units
//     if (const auto* squad = editor.Edited()) units.Show(UnitsOf(*squad));
//
//     Coming<bool> answer;                       // before he leaves it
//     editor.AskToSave(answer);                  // without changes it answers at once
//     co_await answer.Come();
//     if (!*answer) co_return;                   // he stays
#pragma once
#include "core/jobs/Coming.h"
#include "model/troops/SquadEditData.h"
#include "ui/controls/CountSelector.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_UnitSlot.h"

namespace game {

class SquadEditor : WindowPart {
public:
    struct Row : TutorialSheetItem {  // of the unit; without one it is a free place
        int place = 0;
        std::int64_t count = 0, most = 0, alone = 0;  // as many as he could lead of these alone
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
        // The way to where such units are made, for a window that wants to offer it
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
    const SquadEditData* Edited() const { return m_squad ? &*m_squad : nullptr; }  // null while nobody is edited
    const ObjID& Hero() const { return m_hero; }
    bool HasChanges() const;  // that can be saved, and aren't just being saved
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
    bool IsAsking() const;
    engine::Routine ShowOnceAnswered();

    Ref<GUIDisplay> m_window;
    Callable<void()> m_onEdited;
    ObjID m_hero;
    std::optional<SquadEditData> m_squad;
    std::optional<std::vector<ObjID>> m_sent;  // what is being saved of it
    engine::RoutineHandle m_waiting;
};

}  // namespace game
