// Shows what each of a hero's grades brings and takes, and raises him to the next one. Once he is through the usual
// grades, those that he has offer to enhance his skills instead.
//     HeroGradePanel grades{"skillUI"};
//     grades.Bind(this, &GUI_X::OnLooked, [this] { return Param(WayBack()); });  // in OnBuilt
//     grades.Show(hero);                 // shows his next grade, if he may take it, and scrolls to the start
//     grades.Refresh();                  // whenever the hero or what he takes has changed; keeps the grade in view
#pragma once
#include "core/Ptr.h"
#include "ui/heroes/GradeBrowser.h"
#include "ui/heroes/GradeSkillSheet.h"
#include "ui/sheets/NeedSheet.h"

namespace game {

class HeroGradePanel : WindowPart {
public:
    struct Panel {
        GradeBrowser browser{GradeBrowser::Lit::Own};
        GradeSkillSheet skills{"m_sheetUpgrade"};
        NeedSheet needs{"m_sheetConsumptions"};
        Bound<Label> m_labelTier{"m_labelTier"}, m_labelStep{"m_labelStep"};
        Bound<Label> m_labelUpgradeComplete{"m_labelUpgradeComplete"};
        Bound<SceneObject> m_goGradeUpTilte{"m_goGradeUpTilte"}, m_goSkillEnhanceTilte{"m_goSkillEnhanceTilte"};
        Bound<UIButtonEx> m_btnGradeUp{"m_btnGradeUp"}, m_btnSkillEnhance{"m_btnSkillEnhance"};
        Bound<Button> m_btnSkillEnhanceGuide{"m_btnSkillEnhanceGuide"};
    };

    explicit HeroGradePanel(const char* name) : panel(name) {}
    template <class D>
    void Bind(D* window, void (D::*onLooked)(), std::function<Param()> wayBack) {
        BindControls(*window, std::move(wayBack));
        m_onLooked = {window, onLooked};
    }
    void Show(const Ptr<const HeroObj>& hero);
    void Refresh();
    const Util::HeroStep& Looked() const { return panel->browser.Step(); }

    BoundGroup<Panel> panel;

private:
    void BindControls(GUIDisplay& window, std::function<Param()> wayBack);
    void ShowFromStart();
    bool CanEnhance() const;  // the hero has the grade in view, and it allows this
    void ShowGradeUp();
    void ShowEnhancement();
    std::vector<Need> NeedsOf(const HeroGradeRow& row, std::int64_t reasons) const;
    void OnClickGradeUp();
    std::tuple<ObjID, std::int64_t, std::int64_t> StepOfHero() const;  // the hero with his grade and piece
    void GradeUp() const;
    void OnRollLimitSkill();

    Ref<GUIDisplay> m_window;
    Callable<void()> m_onLooked;
    Ptr<const HeroObj> m_hero;
};

}  // namespace game
