// Plays the animations of a model in a window, and the effects around it.
#include <algorithm>

#include "core/scene/TransformExtensionMethods.h"
#include "core/text/Format.h"
#include "data/assets/MakeModel.h"
#include "engine/Layers.h"
#include "ui/models/GUI_ModelView.h"

namespace game {
using enum GUI_ModelView::AnimationType;

// Indexed by the value of AnimationType, so both must keep the same order and length. Repeat, for
// example, is 3 and gives "ui_idle_1". None gives the empty name, which PlayAnimation refuses.
static constexpr std::string_view kStates[] = {
    "",         "ui_spawn_0", "ui_idle_0",    "ui_idle_1",    "ui_injury_0",
    "prison_0", "prison_1",   "ui_recover_0", "ui_upgrade_0", "story_battle_walk_0"};
static std::string_view StateOf(GUI_ModelView::AnimationType type) {
    return kStates[static_cast<std::size_t>(type)];
}

// Returns false if the model lacks the state; `done` is then dropped without a call. This overload
// leaves m_next alone, so an animation that is already queued still follows.
bool GUI_ModelView::PlayAnimation(std::string_view state, float blendSeconds, UnitAnimator::Done done) {
    auto& animator = m_model->getOrAdd<UnitAnimator>();
    if (state.empty() || !animator.HasAnimation(state)) return false;
    const bool plays = animator.Play(state, blendSeconds, 0, std::move(done));
    // A step of zero seconds lets the animator take up the new state now without moving the
    // animation on.
    animator.Engine().advance(0);
    return plays;
}
void GUI_ModelView::PlayAnimation(AnimationType type, AnimationType next, float blendSeconds) {
    // An animation queued by an earlier call would otherwise cut into this one.
    m_next.stop();
    PlayAnimation(StateOf(type), blendSeconds);
    // The next animation starts when the clip of the first one has run its length, and blends in
    // over 0.2 seconds whatever blendSeconds is.
    if (next != None) m_next = run(PlayNext(next, GetAnimationStateLength(type), None, 0));
}
void GUI_ModelView::PlayAnimationSequence() {
    constexpr double kIdleSeconds = 4;
    PlayAnimation(Spawn, None, 0.2f);
    // If the spawn clip lasts 2 seconds, Idle starts at 2 and Repeat at 6. The call above has
    // already stopped any older routine.
    m_next = run(PlayNext(Idle, GetAnimationStateLength(Spawn), Repeat, kIdleSeconds));
}
Routine GUI_ModelView::PlayNext(AnimationType type, double after, AnimationType last, double afterThat) {
    co_await seconds(after);
    // Must be the overload that takes a name: the one that takes a type stops m_next, which is
    // this very routine.
    PlayAnimation(StateOf(type), 0.2f);
    if (last == None) co_return;
    co_await seconds(afterThat);
    PlayAnimation(StateOf(last), 0.2f);
}
float GUI_ModelView::GetAnimationStateLength(AnimationType type) const {
    return m_model->getOrAdd<UnitAnimator>().Engine().clipLength(StateOf(type));
}
// The reverse of StateOf: the position of the name in kStates is the type. A state that isn't in
// the table, such as one played by name, counts as None.
GUI_ModelView::AnimationType GUI_ModelView::GetCurrentAnimationType() const {
    const std::string& shown = m_model->getOrAdd<UnitAnimator>().Shown().name;
    const auto found = std::ranges::find(kStates, shown);
    return found == std::end(kStates) ? None : static_cast<AnimationType>(found - std::begin(kStates));
}

// Effects

void GUI_ModelView::PlayEffect(std::string_view name) {
    SceneObject& at = *m_root->DM_FX;
    if (name.empty() || m_effect != name) DestroyChildrenAll(at);
    // Has to be worked out before m_effect takes the new name. The same effect is kept and played
    // from its existing object, unless that object is gone.
    const bool isAgain = !name.empty() && m_effect == name && !at.children().empty();
    m_effect = name;
    if (name.empty()) return;
    at.setActive(true);
    // The kept effect is the first child, because DM_FX is cleared whenever the name changes.
    SceneObject& effect = isAgain ? *at.children().front() : MakeModel(GamePath::eAssetType::EFFECT, name, at);
    setLayer(effect, m_layer);
    auto& animator = effect.getOrAdd<UnitAnimator>();
    if (!isAgain) animator.AttachController(UnitAnimator::UnitType::UI, name);
    animator.Play(name);
}

SceneObject* GUI_ModelView::FindPart(std::string_view name) const {
    return FindChildRecursive(&m_root->object(), name);
}
void GUI_ModelView::PlayGradeup(std::string_view state) {
    // StopGradeupEffect disables the animator, so it must be enabled again before it can play.
    m_root->Animation->setEnabled(true);
    m_root->Animation->crossFade(state, 0.2f);
    m_root->Effect_Point->setActive(true);
}
void GUI_ModelView::StopGradeupEffect() {
    m_root->Animation->setEnabled(false);
    m_root->Effect_Point->setActive(false);
}
// Looks for the part at any depth below the frame, and does nothing if there is no such part or it
// has no animator.
void GUI_ModelView::PlayModelViewAnimation(std::string_view partOfRoot, std::string_view state) {
    const SceneObject* const part = FindPart(partOfRoot);
    Animator* const animator = part ? part->get<Animator>() : nullptr;
    if (!animator) return;
    animator->setEnabled(true);
    animator->play(state);
}

void GUI_ModelView::PlayRareGradeEffect(int rareGrade, float offsetX) {
    constexpr int kFirstKind = 12'000;
    SceneObject& at = *m_root->DM_FX_RareGrade;
    at.setActive(true);
    // Comes before the check of the grade, so that a grade such as 0 takes away the effect shown
    // until now.
    m_rareGrade.Hide();
    if (rareGrade < 1 || rareGrade > 4) return;
    at.localPosition = {offsetX, 0, 0};
    // Grade 3 shows kind 12003 and plays "fx_ui_herograde_03_start".
    m_rareGrade.Show(kFirstKind + rareGrade, at);
    if (!m_rareGrade.Entity()) return;
    auto& animator = m_rareGrade.Entity()->object().getOrAdd<UnitAnimator>();
    animator.Play(*Format("fx_ui_herograde_{0:00}_start", rareGrade), 0.2f);
}

}  // namespace game
