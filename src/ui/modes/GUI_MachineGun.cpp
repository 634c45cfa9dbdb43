/*
 * Runs the window of a machine gun match. Each frame, OnLoop reads bullets, missile cooldown,
 * kills and time from MachineGunViewManager and writes them to the labels. Members such as m_kills
 * and m_second hold the value shown last, so that an animation starts on a change and not on each
 * frame; OnRefreshed resets them when it gets a parameter. Spoken lines pass through three steps:
 * Speak picks a line from the mode's table, Say puts it into a box, and ShowTalks moves the boxes
 * and retires them.
 */
#include "ui/modes/GUI_MachineGun.h"

#include "core/content/Defines.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/FontColor.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "ui/controls/Controls.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/sound/SoundManager.h"

namespace game {

using Gun = MachineGunViewManager;

void GUI_MachineGun::OnBuilt() {
    using Me = GUI_MachineGun;
    TakeParam(m_param);
    SetBlockOtherBGM(true);
    BindControlEvent(_btn_Skill, &Me::OnClickSkill);
    BindControlEvent(_btn_Reload, &Me::OnClickReload);
    BindControlEvent(_btn_Close, &Me::OnClickClose);
}
bool GUI_MachineGun::IsTutorial() const {
    const auto* const mode = COMMON_MACHINEGUNMODE::Instance().GetMODETABLE(m_param.m_ModeKIND);
    // Without a table row the match counts as a normal one, so the buttons stay visible.
    return mode && mode->TutorialActive;
}
void GUI_MachineGun::OnRefreshed(const Param& param, bool) {
    if (!param) return;  // only redrawn: the match goes on
    // Starts as true so that a missile that is ready from the beginning plays no effect;
    // ShowMissile plays it on the change from cooling to ready.
    m_isMissileReady = true;
    // -1 differs from a real count of 0, so the first frame of ShowKills writes its label even
    // before the first kill.
    m_kills = m_second = -1;
    m_timeTalks = m_killTalks = 0;
    m_talks.clear();
    for (const TalkBox& box : talks) box.MainGO->setActive(false);
    Show(_MissileAnim, false);
    ShowAim(false);
    Show(_btn_Skill, !IsTutorial());
    Show(_btn_Close, !IsTutorial());
    goNanoInfo->setActive(!IsTutorial());
    _prg_CoolTimeBar->value = 0;
    Show(_lbl_SkillCoolTime, false);
    const auto gun = User::BuildingContainer().FindBuilding(eBuildingKind::MACHINEGUNMODE);
    if (gun) _lbl_Lv->text = std::to_string(gun->BuildingLevel);
    hero->Show(COMMON_MACHINEGUNMODE::MACINEGUN_BUFF_HERO, Util::kNanoEffects);
}
void GUI_MachineGun::OnClosed(bool) {
    SoundManager::ChangeSnapshot(Defines::SNAPSHOT_DEFAULT);
    Gun::CloseMachinGunView();
}

void GUI_MachineGun::OnLoop() {
    _lbl_Bullet->text = std::to_string(Gun::Bullets());
    ShowMissile();
    ShowKills();
    // While the match isn't playing, the time labels and emergency effects keep their last state.
    if (Gun::IsPlaying()) ShowTime();
    Speak();
    ShowTalks();
}
void GUI_MachineGun::ShowMissile() {
    const auto cooling = Gun::MissileCooling();
    const bool isReady = cooling.left <= 0;
    Show(_lbl_SkillCoolTime, !isReady);
    _lbl_SkillCoolTime->text = std::to_string(static_cast<int>(cooling.left));
    // The bar shows the part still to wait: 5 of 20 seconds left gives 0.25. The division is
    // reached only while time is left.
    _prg_CoolTimeBar->value = isReady ? 0 : cooling.left / cooling.whole;
    // The exchange stores the new state before either test, so the code below runs once, in the
    // frame where cooling ends.
    if (std::exchange(m_isMissileReady, isReady) || !isReady) return;
    Show(_MissileAnim, true);
    AnimatorExtension::Play(_MissileAnim, "fx_ui_machinegun_skill_on", true,
                            {*this, [this](bool) { Show(_MissileAnim, false); }});
    SoundManager::Play_SFX("sfx_direct_nano_skillon");
}
void GUI_MachineGun::ShowKills() {
    const int kills = Gun::GetScore().kills;
    if (std::exchange(m_kills, kills) == kills) return;
    _lbl_Point->text = std::to_string(kills);
    _KillCntAnim->play("fx_ui_machinegun_killcount_start");
}
void GUI_MachineGun::ShowTime() {
    constexpr int kRed = 30, kPulse = 10;
    const int left = static_cast<int>(Gun::SecondsLeft());
    const auto digits = [&](int number) {
        const std::string text = (number < 10 ? "0" : "") + std::to_string(number);
        return text;
    };
    // With 95 seconds left the labels read "01:" and "35" in white; from 30 down they turn red,
    // and from 10 down the second effect joins the first.
    const FONT_COLOR color = left <= kRed ? FONT_COLOR::RED_1 : FONT_COLOR::WHITE_1;
    _lbl_TimeMinute->text = Util::MakeLabelColorBBCodeText(digits(left / 60) + ":", color);
    _lbl_TimeSecond->text = Util::MakeLabelColorBBCodeText(digits(left % 60), color);
    goFXEmergencyFirst->setActive(left <= kRed);
    goFXEmergencySecond->setActive(left <= kPulse);
    // Frames within the same second stop here. Otherwise the animation would start again each
    // frame and never get past its beginning.
    if (std::exchange(m_second, left) == left) return;
    aniEmergencyTime->play(left <= kPulse ? "fx_ui_battletimer_label_start" : "fx_ui_battletimer_label_idle");
}

// Talks

// The mode's table says after how many seconds or kills a line is spoken. A frame speaks at most one of each kind.
void GUI_MachineGun::Speak() {
    const auto& table = COMMON_MACHINEGUNMODE::Instance();
    const auto* const mode = table.GetMODETABLE(m_param.m_ModeKIND);
    const auto* const talk = mode ? table.GetTALKBOXTABLE(mode->TalkBoxKIND) : nullptr;
    if (!talk || !Gun::IsPlaying()) return;
    // step is the index of the next unspoken line and moves on only when that line is spoken. With
    // requirements 10 and 30 and 35 seconds reached, this frame speaks the first line and the next
    // frame the second. The shorter of the two lists sets the end.
    const auto next = [&](std::size_t& step, const auto& requirements, const auto& texts, std::int64_t reached) {
        if (step >= requirements.size() || step >= texts.size() || reached < requirements[step]) return;
        Say(Util::Text(texts[step++]), static_cast<float>(talk->LifeTime));
    };
    next(m_timeTalks, talk->RequirementsTime, talk->TextKeyTime, static_cast<std::int64_t>(Gun::GetScore().seconds));
    next(m_killTalks, talk->RequirementsKillCnt, talk->TextKeyKillCnt, Gun::GetScore().kills);
}
void GUI_MachineGun::Say(const std::string& text, float time) {
    // The oldest talk is at the back. It gives up its place at once, without the closing
    // animation, so that no more than kTalks are listed.
    if (m_talks.size() == kTalks) {
        talks[m_talks.back().box].MainGO->setActive(false);
        m_talks.pop_back();
    }
    // Boxes are used in turn: 0, 1, 2, 0. With one box more than kTalks, the next one never
    // belongs to a talk still in the list.
    const TalkBox& box = talks[m_nextBox];
    m_talks.insert(m_talks.begin(), {m_nextBox, time});
    m_nextBox = (m_nextBox + 1) % talks.size();
    box.lbl_Contents->text = text;
    // The newest talk starts at the bottom; its place at the front of the list makes ShowTalks
    // lift the older one to 85.
    box.MainGO->localPosition.y = 0;
    box.MainGO->setActive(true);
    AnimatorExtension::StopCallback(box.animator);  // the box may still be fading out
    box.animator->play("fx_ui_machinegun_tooltip01_start");
}
void GUI_MachineGun::ShowTalks() {
    constexpr float kHeight = 85, kNear = 0.2f, kSpeed = 8;
    const auto time = static_cast<float>(frame().delta);
    for (std::size_t i = 0; i < m_talks.size(); ++i) {
        const TalkBox& box = talks[m_talks[i].box];
        float& y = box.MainGO->localPosition.y;
        const float goal = kHeight * static_cast<float>(i);
        // Covers a share of the remaining way each frame: with a delta of 0.025 the share is 0.2,
        // so a box at 0 with goal 85 moves to 17. The snap ends an approach that would otherwise
        // go on in ever smaller steps.
        y = std::abs(goal - y) < kNear ? goal : lerp(y, goal, kSpeed * time);
        if ((m_talks[i].left -= time) > 0) continue;
        AnimatorExtension::Play(box.animator, "fx_ui_machinegun_tooltip01_end", true,
                                {*this, [&box](bool) { box.MainGO->setActive(false); }});
    }
    // Removed after the loop, because the loop's index also sets each box's height. An expired
    // talk leaves the list now, while its box fades out.
    std::erase_if(m_talks, [](const Talk& talk) { return talk.left <= 0; });
}

// Controls

void GUI_MachineGun::ShowAim(bool isShooting) {
    // Skips only a repeated true, so further shots don't restart the animation. False always gets
    // through, which lets OnRefreshed set the idle state.
    if (std::exchange(m_isShooting, isShooting) && isShooting) return;
    _ShotAnim->play(isShooting ? "fx_ui_aiming_shot" : "fx_ui_aiming_idle");
}
void GUI_MachineGun::OnClickSkill() {
    if (!Gun::IsLocked()) Gun::ShotMissile();
}
void GUI_MachineGun::OnClickReload() {}  // the gun reloads by itself when the magazine is empty, never before
void GUI_MachineGun::OnClickClose() {
    MessageBox::Show(Util::Text("COMMON_NANOMODE_EXIT_TITLE"), Util::Text("COMMON_NANOMODE_EXIT_DESC"),
                     MessageBox::OkCancel, {*this, [this](const MessageBox::Feedback& answer) {
                                                if (answer.Yes()) OnLeave();
                                            }});
}
bool GUI_MachineGun::OnKeyDown(Key key) {
    // Escape does what the close button does, and the tutorial hides that button.
    if (key != Key::Escape || IsTutorial()) return false;
    OnClickClose();
    return true;
}

static const Named<GUI_MachineGun> s_named;

}  // namespace game
