// Shows what the player needs to know at the machine gun: bullets, kills, the time left, and what others say. Closing
// the window leaves the gun.
#pragma once
#include "engine/Animator.h"
#include "ui/modes/ModeHeroPanel.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_MachineGun final : public WindowDisplay {
public:
    struct PARAM {
        std::int64_t m_ModeKIND = 0;
    };
    struct TalkBox {
        Bound<SceneObject> MainGO{""};
        Bound<Label> lbl_Contents{"#lbl_Contents"};
        Bound<Animator> animator{""};
    };
    static constexpr int kTalks = 2;  // shown at once, the newest at the bottom

    Bound<UIButtonEx> _btn_Skill{"_btn_Skill"}, _btn_Reload{"_btn_Reload"}, _btn_Close{"_btn_Close"};
    Bound<Label> _lbl_Bullet{"_lbl_Bullet"}, _lbl_Lv{"_lbl_Lv"}, _lbl_Point{"_lbl_Point"};
    Bound<Label> _lbl_SkillCoolTime{"_lbl_SkillCoolTime"};
    Bound<ProgressBar> _prg_CoolTimeBar{"_prg_CoolTimeBar"};
    Bound<Animator> _KillCntAnim{"_KillCntAnim"}, _ShotAnim{"_ShotAnim"}, _MissileAnim{"_MissileAnim"};
    Bound<Label> _lbl_TimeMinute{"_lbl_TimeMinute"}, _lbl_TimeSecond{"_lbl_TimeSecond"};
    Bound<Animator> aniEmergencyTime{"aniEmergencyTime"};
    Bound<SceneObject> goFXEmergencyFirst{"goFXEmergencyFirst"}, goFXEmergencySecond{"goFXEmergencySecond"};
    Bound<SceneObject> goNanoInfo{"goNanoInfo"};
    BoundGroup<ModeHeroPanel> hero{"goNanoInfo/hero"};
    BoundGroups<TalkBox> talks{"goTalkBoxRoot/goTalkBox", kTalks + 1};  // one more, which fades out

    void ShowAim(bool isShooting);

    bool UseAnyKeyInput() const override { return true; }
    bool OnKeyDown(Key key) override;

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool isOpening) override;
    void OnLoop() override;
    void OnClosed(bool forced) override;

private:
    struct Talk {
        std::size_t box = 0;
        float left = 0;  // seconds
    };
    void OnClickSkill();
    void OnClickReload();
    void OnClickClose();
    void OnLeave() { Close(); }
    void ShowMissile();
    void ShowKills();
    void ShowTime();
    void Speak();
    void Say(const std::string& text, float time);
    void ShowTalks();
    bool IsTutorial() const;

    PARAM m_param;
    bool m_isShooting = false, m_isMissileReady = true;
    int m_kills = -1, m_second = -1;
    std::size_t m_timeTalks = 0, m_killTalks = 0;
    std::size_t m_nextBox = 0;
    std::vector<Talk> m_talks;  // the newest first
};

}  // namespace game
