// Shows the player that a hero has risen in grade, and which of his skills open and grow. It stays until the player
// taps OK.
//     HeroRise rise{"aniGradeUp"};
//     rise.Bind(*this);                                    // in OnBuilt
//     co_await run(rise.Show(hero, {3, 0}, model)).done();  // from that grade to the one that he has now
//     co_await run(rise.ShowStar(hero)).done();            // then this; after a piece of a usual grade, only this
#pragma once
#include "core/Ptr.h"
#include "engine/Animator.h"
#include "ui/controls/Controls.h"
#include "ui/controls/HeroStars.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/heroes/GradeSkillSheet.h"

namespace game {
class GUI_ModelView;

class HeroRise : WindowPart {
public:
    static constexpr int kSkills = 11;  // including the limit skill
    struct Skill {
        Bound<Button> button{""};
        Bound<Sprite> sprIcon{"sprIcon"};
        Bound<SceneObject> goLock{"goLock"}, goLevel{"goLevel"};
        Bound<Label> lblLevelVal{"goLevel/lblLevelVal"}, lblChange{"lblChange"};
        KeptUIEffect effect{"trFxRoot"};
    };
    struct Star {
        KeptUIEffect effect{""};
    };
    struct Panel {
        Bound<Animator> animator{""};
        BoundGroups<Skill> GradeUpSkills{"GradeUpSkills", kSkills};
        Bound<SceneObject> goUnLockSkill{"goUnLockSkill"};  // explains one of the skills
        Bound<Sprite> sprUnLockSkill{"goUnLockSkill/sprUnLockSkill"};
        Bound<Label> lblUnLockSkillName{"goUnLockSkill/lblUnLockSkillName"};
        Bound<Label> lblUnLockSkillDesc{"goUnLockSkill/lblUnLockSkillDesc"};
        Bound<Label> lblGradeUpMaxLV{"lblGradeUpMaxLV"};
        Bound<Button> btnGradeUpOk{"btnGradeUpOk"};
    };

    explicit HeroRise(const char* name) : panel(name) {}
    void Bind(GUIDisplay& window);
    Routine Show(Ptr<const HeroObj> hero, Util::HeroStep from, Ref<GUI_ModelView> model);
    Routine ShowStar(Ptr<const HeroObj> hero);
    void Hide();
    const GradeSkillSheet::ItemData* SkillAt(int place) const;  // null beyond the last one
    bool IsGrowing() const;                                     // until the skills show their new levels

    BoundGroup<Panel> panel;
    BoundGroups<Star> stars{"TierFXParents", HeroStars::kCount};

private:
    enum class Gain { None, Opens, Grows, MayGrow };
    struct Change {
        GradeSkillSheet::ItemData before, now;
        Gain gain = Gain::None;
        bool hasHigherLimit = false;  // the player may enhance it further than before
    };
    static std::vector<Change> ChangesOf(const HeroObj& hero, const Util::HeroStep& from);
    void Fill(const HeroObj& hero, const Util::HeroStep& from);
    void ShowGains() const;
    enum class Told { Itself, WithLimit };  // WithLimit: also how far the skill can be enhanced now
    void Explain(int skill, Told told);
    void ExplainPiece();

    Ptr<const HeroObj> m_hero;
    std::vector<Change> m_changes;
    bool m_hasGrown = false, m_isConfirmed = false;
};

}  // namespace game
