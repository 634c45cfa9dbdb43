// A hero's grades: what each brings him and takes, and the way up. At a grade that he has, once he is through the usual
// ones, his skills can be enhanced instead.
//     HeroGradePanel grades{"skillUI"};
//     grades.Bind(this, &GUI_X::OnLooked, [this] { return Param(WayBack()); });  // in OnBuilt
//     grades.Show(hero);                 // his next grade, if he may take it, from its first skill and price on
//     grades.Refresh();                  // whenever he or what he takes has changed; the player goes on looking there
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
    bool CanEnhance() const;  // he has the grade that is looked at, and it lets him
    void ShowGradeUp();
    void ShowEnhancement();
    std::vector<Need> NeedsOf(const HeroGradeRow& row, std::int64_t reasons) const;
    void OnClickGradeUp();
    void GradeUp() const;
    void OnRollLimitSkill();

    Ref<GUIDisplay> m_window;
    Callable<void()> m_onLooked;
    Ptr<const HeroObj> m_hero;
};

}  // namespace game
