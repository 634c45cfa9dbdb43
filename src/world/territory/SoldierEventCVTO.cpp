// The soldiers beside the barrack. While a reward waits there, they loaf about and are scolded for it. Once the player
// has taken the reward, they fall in and drill, faster with each touch.
#include <algorithm>
#include <vector>

#include "core/content/Defines.h"
#include "core/events/Hear.h"
#include "core/math/Random.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_BARRACK_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/player/UserBaseData.h"
#include "requests/Base.h"
#include "ui/hud/GUI_HUDPuppetTalk2.h"
#include "world/Gains.h"
#include "world/WorldPlates.h"
#include "world/camera/Picking.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/SniperViewManager.h"
#include "world/sound/SoundManager.h"
#include "world/territory/PuppetLine.h"
#include "world/territory/TerritoryUnitManager.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

// Play counts up through these steps, so their order matters: OnClick compares with Intervene, and
// the loop runs up to End. Steps 5 and 7 to 10 have no name here but are played too if the table
// has a row for them.
enum ActionStep { Idle = 1, Messy, Intervene, Attending, Training = 6, End = 11 };
using Act = COMMON_BUILDING_BARRACK_INFO::tagEVENT;
static const Vec3 kSize(18, 3, 3);  // touch area of the place where they stand; the soldiers take no touches

class SoldierEventCVTO final : public WOViewTerritory {
public:
    Bound<Animator> m_TerritoryController{"formation"};
    BoundList<SceneObject> m_goBarrackEffectInspecters{"effect", 4};  // for 16 soldiers each
    Bound<SceneObject> m_goBarrackBubble{"bubble"};

    ObjID OID() const override { return {}; }
    void awake() override {
        WOViewTerritory::awake();
        Util::MakeTouchable(object(), kSize);
        Hear(this, &SoldierEventCVTO::OnBuilding);
        Hear(this, &SoldierEventCVTO::OnReward);
        Hear(this, &SoldierEventCVTO::Refresh, {GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE});  // a new login
    }
    void update() override {
        const bool isElsewhere = WTerritoryObjContainer::IsRemovingBomb || SniperViewManager::IS_SNIPER_VIEW ||
                                 MachineGunViewManager::IsOpened();
        // Checked in each frame, so a line that Play starts during one of these modes is closed by
        // a following update.
        if (isElsewhere) return CloseLines();
        if (!IsScolding()) return;
        // While the commander or the officer speaks, the soldiers are silent.
        for (PuppetLine& line : m_lines) line.End();
    }
    void OnClick() override;

protected:
    void OnRefresh() override;

private:
    using Models = std::vector<TerritoryUnitManager::Model>;
    static const Models& Soldiers();
    static bool IsRewardWaiting() {
        const auto barrack = User::BuildingContainer().Barrack();
        // A missing barrack counts like a reward already taken, and OnRefresh then chooses Idle.
        return barrack && !barrack->ReceiveFlag;
    }
    void OnBuilding(const DATA_BASE_INFO_BUILDING& changed);
    void OnReward(const UI_BUILDING_EVENT_REWARD_RECEIVE& taken);
    Routine Play(int step);
    void Move(const Act& act, int step);
    void Spread(const Act& act);
    void Form(const Act& act, int step);
    bool Say(const Act& act);
    bool Scold(const Act& act, bool byOfficer);
    bool IsAnythingSaid() const;
    bool IsScolding() const;
    void CloseLines();

    RoutineHandle m_play;
    int m_step = Idle;
    double m_sinceTouch = 0;  // seconds since the last touch, counted only while they train
    bool m_isHurried = false;
    std::vector<PuppetLine> m_lines;
};

const SoldierEventCVTO::Models& SoldierEventCVTO::Soldiers() {
    // Returned when there is no unit manager. It is static because the caller gets a reference,
    // which must outlive this call.
    static const Models none;
    const auto* const units = findFirst<TerritoryUnitManager>();
    return units ? units->StandingSoldiers() : none;
}

// What goes on

void SoldierEventCVTO::OnRefresh() {
    CloseLines();
    // The old routine has to stop before the new one starts, or two of them would move the same
    // soldiers and share m_step.
    m_play.stop();
    m_play = run(Play(IsRewardWaiting() ? Messy : Idle));
}
void SoldierEventCVTO::OnBuilding(const DATA_BASE_INFO_BUILDING& changed) {
    // Changes to other buildings are passed over, since a refresh starts the whole scene from the
    // beginning.
    if (changed.updatedBuildingDic.contains(BuildingContainer::IDOf(eBuildingKind::BARRACK))) Refresh();
}
void SoldierEventCVTO::OnReward(const UI_BUILDING_EVENT_REWARD_RECEIVE& taken) {
    if (taken.buildingKind != eBuildingKind::BARRACK) return;
    if (const auto* const row = COMMON_BUILDING_BARRACK_INFO::Instance().GetTABLE(taken.buildingLV)) {
        std::vector<ObjID> rewards(row->Rewards.begin(), row->Rewards.end());
        // Works on a copy of the row's rewards. Resources are taken out, so only the remaining
        // rewards fly to the bag.
        std::erase_if(rewards, [](const ObjID& reward) { return reward.Category() == EnumCategory::Resource; });
        Gains::FlyToBag(std::move(rewards));
    }
    // The scene goes on even if the table has no row for this level and nothing flew.
    m_play.stop();
    m_play = run(Play(Intervene));
}

// Walks from the given step up to End and spends ProgressTime seconds in each, one pass of the
// inner loop per frame. The clocks for lines, officer and spreading run on from one step to the
// next. Idle only sets the pose and returns, and a step without a row ends the walk.
Routine SoldierEventCVTO::Play(int step) {
    double sinceLine = 0, sinceOfficer = 0, sinceSpread = 0;
    // While m_isHurried is unset, Messy repeats itself until OnReward or a refresh replaces the
    // routine. The other steps go up by one, so Intervene leads to Attending and later to
    // Training.
    for (; step <= End; step += step == Messy && !m_isHurried ? 0 : 1) {
        m_step = step;
        const Act* const act = COMMON_BUILDING_BARRACK_INFO::Instance().GetEVENT(step);
        if (!act) co_return;
        if (step != Messy) Move(*act, step);  // messy soldiers begin one after the other
        if (step == Idle) co_return;
        double time = 0;
        do {
            // At least one frame passes in each step, even with a ProgressTime of 0. Without that,
            // the repeating Messy step could spin forever within one frame.
            co_await nextFrame();
            const double delta = frame().delta;
            time += delta, sinceLine += delta, sinceSpread += delta;
            if (step == Training) m_sinceTouch += delta;
            // If Say refuses, the clock isn't reset, so it is asked again in each frame until it
            // accepts.
            if (sinceLine >= act->BubbleDelayTime && Say(*act)) sinceLine = 0;
            if (step != Messy) continue;
            // A bubble time of 0 means that this act has no officer, so his clock stands still.
            if (act->NPCBubbleTime != 0) sinceOfficer += delta;
            if (sinceOfficer >= COMMON_BUILDING_BARRACK_INFO::TERRITORY_BARRACK_NPC_BUBBLE_DELAY) {
                sinceOfficer = 0;
                if (act->NPCBubbleTime != 0) Scold(*act, true);
            }
            // With a rate of 0.1, the pause is 1 second after 10 seconds and 6 seconds after a
            // minute. As time starts at 0 in each round of Messy, the pauses become short again
            // then.
            if (sinceSpread >= act->DiffusionRate * time) {  // less often as time goes on
                sinceSpread = 0;
                Spread(*act);
            }
        } while (time < act->ProgressTime);
    }
    m_isHurried = false;
    // Back at Idle, OnClick no longer lets a touch speed the soldiers up.
    m_step = Idle;
}

template <class List>
static std::string OneOf(const List& texts) {
    // The empty list is handled first, as there is no valid index below 0 to draw.
    return texts.empty() ? std::string() : std::string(texts[RandomBelow(texts.size())]);
}

void SoldierEventCVTO::Move(const Act& act, int step) {
    // Drawn once before the loop, so that all soldiers do the same thing together.
    const std::string state = OneOf(act.SoldierAnimations);
    for (const auto& soldier : Soldiers()) {
        if (!soldier.animator || state.empty()) continue;
        // Each other step starts at normal speed. Training leaves the speed as it is.
        if (step != Training) soldier.animator->SetSpeed(1);
        soldier.animator->Play(state);
    }
    Form(act, step);
}
void SoldierEventCVTO::Spread(const Act& act) {
    std::vector<Ref<UnitAnimator>> idle;
    for (const auto& soldier : Soldiers()) {
        // Only soldiers who still stand idle are chosen, so nobody is torn out of what he is
        // doing.
        if (soldier.animator && soldier.animator->IsPlaying(TerritoryUnitManager::kIdle))
            idle.push_back(soldier.animator);
    }
    Shuffle(idle);
    // The share is taken of all soldiers, not just of the idle ones. At a rate of 0.25, 40
    // soldiers give 10, while 3 give 0.75, which is raised to 1. The resize below then limits it
    // to those who are idle, possibly none.
    const auto count =
        static_cast<std::size_t>(std::max(act.DiffusionRate * static_cast<double>(Soldiers().size()), 1.0));
    idle.resize(std::min(count, idle.size()));
    const std::string state = OneOf(act.SoldierAnimations);
    for (const auto& soldier : idle) soldier->Play(state, 0.2f);
    Form(act, Messy);
}
void SoldierEventCVTO::Form(const Act& act, int step) {
    constexpr std::size_t kGroup = 16;
    // Rounds up, so a group that isn't full still counts: 32 soldiers give 47 / 16 = 2 groups, and
    // 33 give 48 / 16 = 3.
    const std::size_t groups = (Soldiers().size() + kGroup - 1) / kGroup;
    for (std::size_t i = 0; i < m_goBarrackEffectInspecters.size(); ++i) {
        // Goes through all effects and not just those needed, so that the ones left on by an
        // earlier step or a larger troop are switched off.
        m_goBarrackEffectInspecters[i]->setActive(i < groups && (step == Messy || step == Attending));
    }
    if (!act.PosAnimation.empty() && groups > 0) m_TerritoryController->play(act.PosAnimation);
}

// What is said

bool SoldierEventCVTO::IsAnythingSaid() const {
    return std::ranges::any_of(m_lines, &PuppetLine::IsSaid);
}
bool SoldierEventCVTO::IsScolding() const {
    const WorldPlates* const plates = WorldPlates::Instance();
    // The open plate itself is asked instead of a flag, so a speech that ran out by its own close
    // time counts as over.
    const auto* const open =
        plates ? plates->FindHUD<GUI_HUDPuppetTalk2>(m_goBarrackBubble->get<PuppetView>()) : nullptr;
    return open && open->IsOpend();
}
bool SoldierEventCVTO::Say(const Act& act) {
    constexpr int kPortrait = 2;
    if (act.Type == kPortrait) {
        Scold(act, false);
        return true;  // even if nobody spoke, the next line waits its full time
    }
    // Refusing while somebody speaks keeps a new round of lines from cutting off the one before.
    if (IsAnythingSaid() || IsScolding() || Soldiers().empty()) return false;
    std::vector<std::size_t> speakers(Soldiers().size());
    // Indices are shuffled instead of soldiers, because the index is also needed for the speaker's
    // ID.
    for (std::size_t i = 0; i < speakers.size(); ++i) speakers[i] = i;
    Shuffle(speakers);
    speakers.resize(std::min(speakers.size(), std::size_t{act.BubbleCount}));
    // Shrinking destroys the surplus lines, which would end them, but at this point none is being
    // said.
    m_lines.resize(speakers.size());
    for (std::size_t i = 0; i < speakers.size(); ++i) {
        const auto& soldier = Soldiers()[speakers[i]].animator;
        // The place of a soldier without an animator isn't given to another, so fewer may speak
        // than BubbleCount says.
        if (!soldier) continue;
        m_lines[i].Say(soldier->object(), PuppetView::IDOf(eBuildingKind::BARRACK, speakers[i]),
                       Util::Text(OneOf(act.BubbleTextKeys)), act.BubbleActiveTime);
    }
    return true;
}
// The commander scolds the soldiers, or an officer does. Only one of them speaks at a time.
bool SoldierEventCVTO::Scold(const Act& act, bool byOfficer) {
    WorldPlates* const plates = WorldPlates::Instance();
    // The commander speaks the act's ordinary bubble texts under the portrait the player uses. The
    // officer has texts, an image and a display time of his own in the same row.
    const std::string text = OneOf(byOfficer ? act.NPCTextKeys : act.BubbleTextKeys);
    if (!plates || text.empty() || IsScolding() || Soldiers().empty()) return false;
    for (PuppetLine& line : m_lines) line.End();
    // The number 1000 keeps this speaker's ID apart from those of the soldiers, who are numbered
    // from 0 by their index.
    PuppetView& place = PuppetView::At(*m_goBarrackBubble, PuppetView::IDOf(eBuildingKind::BARRACK, 1000));
    using enum GUI_HUDPuppetTalk2::Type;
    plates->OpenHUD<GUI_HUDPuppetTalk2>(
        &place, {.eType = byOfficer ? BarrackNPC : Default,
                 .ImageID = byOfficer ? act.NPCImageID : User::UserBaseData().GetUsingPortraitID(),
                 .Message = Util::Text(text),
                 .CloseTime = byOfficer ? act.NPCBubbleTime : act.BubbleActiveTime});
    return true;
}
void SoldierEventCVTO::CloseLines() {
    for (PuppetLine& line : m_lines) line.End();
    // There may be no view here yet if nobody has scolded so far.
    PuppetView* const place = m_goBarrackBubble->get<PuppetView>();
    if (place) place->CloseHUDs();
}

// The player touches them

void SoldierEventCVTO::OnClick() {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_CLICK);
    if (Soldiers().empty()) return;
    // A touch only requests the reward. The soldiers fall in later, when OnReward hears that it
    // was received.
    if (IsRewardWaiting()) {
        SendHandle::SendGS_BUILDING_REWARD_REQ(eBuildingKind::BARRACK);
        return;
    }
    const Act* const act = COMMON_BUILDING_BARRACK_INFO::Instance().GetEVENT(m_step);
    const bool canHurry = m_sinceTouch > COMMON_BUILDING_BARRACK_INFO::TERRITORY_SOLDIER_EVENT_TAB_DELAY;
    // Counts only after Intervene, and only if enough training time has passed since the last
    // touch, so quick tapping doesn't add up.
    if (m_step <= Intervene || !act || !canHurry) return;
    m_sinceTouch = 0;
    m_isHurried = true;
    for (const auto& soldier : Soldiers()) {
        const float speed = soldier.animator ? soldier.animator->Speed() : 0;
        if (!soldier.animator || speed >= COMMON_BUILDING_BARRACK_INFO::TERRITORY_SOLDIER_EVENT_TAB_RATE) continue;
        // Each touch builds on the current speed. With a TabSpeed of 0.5 it goes from 1 to 1.5 and
        // then to 2.25. The limit is compared with the speed before the raise, so at a limit of 2
        // the last step still happens.
        soldier.animator->SetSpeed(speed + speed * static_cast<float>(act->TabSpeed));
    }
}

static const Named<SoldierEventCVTO> s_named;

}  // namespace game
