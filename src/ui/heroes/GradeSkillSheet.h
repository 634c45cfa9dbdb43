// The skills of a hero at one of his grades: those that he has, how far they are enhanced, and those that a later grade
// opens. A tap on a skill explains it.
//     GradeSkillSheet skills{"m_sheetUpgrade"};
//     skills.Bind(*this);                                       // in OnBuilt
//     skills.Bind(*this, {this, &GUI_X::OnRollLimitSkill});     // a tap on the limit skill then draws a new one
//     skills.Show(*hero, {grade, piece});
//     skills.Show(*hero, next, {.marksNew = true, .hidesLockedLevels = true});
//     skills.Refresh(*hero, next, look);                        // keeps the scroll position
#pragma once
#include "model/heroes/HeroContainer.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/GUIDisplay.h"

namespace game {

struct HeroShowObj;

class GradeSkillSheet {
public:
    struct Hero {  // what the sheet needs to know of a hero, whoever owns him
        Hero() = default;
        template <class H>
        requires requires(const H& hero) { hero.SkillEnhances, hero.HeroRandSkills; }
        Hero(const H& hero)
            : id(hero.MyObjID),
              level(hero.Level),
              step{hero.GradeLevel, hero.GradePiece},
              SkillEnhances(hero.SkillEnhances),
              HeroRandSkills(hero.HeroRandSkills) {}
        ObjID id;
        std::int32_t level = 0;
        Util::HeroStep step;
        std::vector<ObjID> SkillEnhances, HeroRandSkills;
    };
    struct Look {
        bool marksNew = false;  // marks the skills that this very step adds
        bool hidesLockedLevels = false;
    };
    struct ItemData {
        ObjID skill;  // its level in Value1; empty for a limit skill that wasn't drawn yet
        int enhance = 0;
        bool isNew = false, isLocked = false, isExplore = false, isLimitSkill = false;
        bool showsLevel = false;
        std::int64_t newAddedGrade = 0;  // the grade that opens the skill
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Sprite> sprIcon{"sprIcon"}, sprLevelUIBG{"goLevelUI/sprLevelUIBG"};
        Bound<Label> lblLevelName{"lblLevelName"}, lblLevelUI{"goLevelUI/lblLevelUI"}, lblEnhance{"lblEnhance"};
        Bound<SceneObject> goNew{"goNew"}, goLevelUI{"goLevelUI"}, goLocked{"goLocked"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };

    explicit GradeSkillSheet(const char* name) : sheet(name) {}
    void Bind(GUIDisplay& window, Callable<void()> onLimitSkill = {});
    void Show(const Hero& hero, const Util::HeroStep& step, const Look& look);
    void Show(const Hero& hero, const Util::HeroStep& step) { Show(hero, step, Look()); }
    void Refresh(const Hero& hero, const Util::HeroStep& step, const Look& look);
    static std::vector<ItemData> Rows(const Hero& hero, const Util::HeroStep& step, const Look& look);

    Bound<UISheet> sheet;

private:
    void OnClicked(const ItemData& item, const SceneObject& icon) const;
    Hero m_hero;
    Util::HeroStep m_step;
    Callable<void()> m_onLimitSkill;
};

}  // namespace game
