// Asks for a last confirmation before a skill is enhanced: shows how it is now, and how it will be.
//     Open<GUI_SkillEnhanceDetailPopup>({.HeroID = hero, .SkillID = skill});
#pragma once
#include "engine/Animator.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_HERO_SKILL_ENHANCE_ACK;
}

class GUI_SkillEnhanceDetailPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID HeroID;
        ObjID SkillID;  // as the hero's grade lists it
    };
    struct SKILL_ICON {
        Bound<Sprite> spr_Icon{"spr_Icon"};
        Bound<Label> lbl_Level{"lbl_Level"}, lbl_Enhance{"lbl_Enhance"};
        void Set(std::string_view spriteKey, std::int64_t level, std::int64_t enhance) const;
    };
    struct ENHANCE_VALUE {  // the value that the step changes
        Bound<Label> lbl_Type{"lbl_Type"}, lbl_Curr{"lbl_Curr"}, lbl_After{"lbl_After"};
    };
    Bound<Label> lbl_MaxNotice{"lbl_MaxNotice"};
    BoundGroup<SKILL_ICON> currSkill{"currSkill"}, afterSkill{"afterSkill"};
    BoundGroup<ENHANCE_VALUE> enhanceValue{"enhanceValue"};
    Bound<UIButtonEx> btn_Enhance{"btn_Enhance"}, btn_Cancel{"btn_Cancel"};
    Bound<Animator> animator{"animator"};

protected:
    void OnBuilt() override;

private:
    void Begin();
    void ShowAll();
    void OnClick_Enhance();
    void OnClick_Cancel() { Close(); }
    void OnAnswer(const proto::GS_HERO_SKILL_ENHANCE_ACK* answer, const IPACKET_ERROR* error);

    PARAM m_param;
    std::int64_t m_before = 0;  // how often the skill was enhanced when the popup opened
    bool m_isDone = false;      // then GUI_SkillEnhancePopup leads to the next step, as it shows the price
};

}  // namespace game
