/*
 * Draws one march on the field map and answers touches on it. SetMarch stores the march, hands it
 * to the troop and then brings the line, the plate and an open menu up to date, so it has to come
 * before the calls that read m_march. In each frame, update fades the line, keeps the effect of a
 * fight for a city and moves the camera along while GameCameraController::TroopObjID names this
 * march. A click on the troop's head reaches OnClick, which opens the menu that MenuType picks by
 * owner, state and target, and OnOrder turns the chosen order into a request.
 */
#include "world/field/WOFViewBattleTroop.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "core/math/Random.h"
#include "data/assets/MakeModel.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/CLIENT_SOUND_INFO.h"
#include "data/tables/CLIENT_WORLDOBJECTORDER_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "events/FieldEvents.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "model/field/DummyFieldTask.h"
#include "model/field/Field.h"
#include "model/field/FieldRules.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "requests/Battles.h"
#include "requests/Field.h"
#include "ui/hud/GUI_HUDFieldObjectMenu.h"
#include "ui/hud/GUI_HUDFieldObjectSelection.h"
#include "world/WorldPlates.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/Picking.h"
#include "world/field/FieldOrders.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOFViewCellCluster.h"
#include "world/field/WOFViewUser.h"
#include "world/sound/SoundManager.h"
#include "world/troops/TroopBattleAgent.h"

namespace game {

// On the head of a march: hands touches on to the march's view.
class MarchHead final : public Component {
public:
    static void describe(Class<MarchHead>& c) { c.message<&MarchHead::OnClick>("OnClick"); }
    void OnClick() { object().getAbove<WOFViewBattleTroop>()->OnClick(); }
};

// The march is stored before its way is tested, so OID and March also answer for one without a
// way, for which all the rest is skipped.
void WOFViewBattleTroop::SetMarch(const Ptr<const FieldTaskObj>& march) {
    m_march = march;
    if (march->Paths.empty()) {
        return QDebug::LogError("A march without a way: {0}, kind {1}, state {2}", march->MyObjID.DatabaseID(),
                                march->FieldTaskKind(), march->FieldTaskState);
    }
    SceneObject& head = *troop->MoveTransform;
    // The MarchHead on the troop's head marks a view that is already set up. The touch box, the
    // sound of a transport and the look at a first attack belong to the first call alone; later
    // calls only update.
    const bool isNew = !head.get<MarchHead>();
    if (isNew) {
        Util::MakeTouchable(head, Vec3(1));
        head.getOrAdd<MarchHead>();
        if (march->FieldTaskKind() == EnumFieldTaskKind::Transport) {
            SoundManager::Play_SFX(CLIENT_SOUND_INFO::FIELD_GUILD_SUPPORT_CHINOOK, &head);
        }
    }
    troop->SetMarch(march);
    troop->Line().SetLineSpeed(march->CalcVelocity());
    Refresh();
    RefreshMenu();
    if (isNew) run(FollowFirstAttack());
}

// The camera follows the march to the player's very first monster.
Routine WOFViewBattleTroop::FollowFirstAttack() {
    const bool isFirst = m_march->IsGotoTarget() && m_march->OwnerID == User::ObjID() &&
                         m_march->DefenderID.Category() == EnumCategory::Monster && m_march->DefenderID.KIND() == 1 &&
                         !User::FirstContentsContainer().DidFirstKill(m_march->DefenderID);
    if (!isFirst) co_return;
    co_await nextFrame();
    // TroopObjID is set after the camera has moved, since a move by anything else ends the
    // following. From then on, update keeps the camera on the march.
    GameCameraController::SetTargetPos(MovingPlace(), {.lock = true});
    GameCameraController::TroopObjID = OID();
}

// Line

static BezierPathRenderer::LineColor ColorOf(const FieldTaskObj& march) {
    using enum BezierPathRenderer::LineColor;
    // The first match wins: a march of an invader event keeps its own colour whoever owns it, and
    // one that fits no group is drawn like the player's own.
    if (march.IsInvaderEvent()) return InvaderEvent;
    if (Util::IsMyFieldTask(march)) return Mine;
    if (Util::IsGuildFieldTask(march)) return Guild;
    return Util::IsEnemyFieldTask(march) ? Enemy : Mine;
}
static BezierPathRenderer::LineType TypeOf(const FieldTaskObj& march) {
    // A rally has the joint line while it gathers or goes out, but not on its way back. For an
    // invader event the rally state doesn't count, only its own info.
    const bool isRally = march.IsRallyLeader() && (march.IsRallyWait() || march.IsGotoTarget());
    const bool isJoint = march.IsInvaderEvent() ? march.InvaderInfo.IsSpecialType() : isRally;
    return isJoint ? BezierPathRenderer::LineType::Joint : BezierPathRenderer::LineType::Single;
}
void WOFViewBattleTroop::ShowLine(bool shown) {
    // The exchange returns the former state, so a fade starts only when the state changes,
    // although update calls this in each frame.
    if (std::exchange(m_showsLine, shown) == shown) return;
    shown ? troop->Line().FadeIn() : troop->Line().FadeOut(false);
}

// Appearance

void WOFViewBattleTroop::Refresh() {
    troop->Line().SetLineTypes(ColorOf(*m_march), TypeOf(*m_march), 1);
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates) return;
    // The march has a number only while it waits for its battle. Without one the plate isn't kept,
    // and the 0 below just fills the field.
    const auto place = Field::FieldTaskContainer().GetReadyBattleNumber(OID(), true);
    plates->Keep(
        this, place.has_value(),
        Plate::NoticeIcon{.operation = eWorldObjectOrder::FieldReadyBattle, .readyBattleNumber = place.value_or(0)});
}

// Takes the best place known: the first agent of the troop, else the head of the march, else the
// place calculated from its progress. A head at x = 0.005 counts as not placed, as that is below
// 0.01.
Vec3 WOFViewBattleTroop::MovingPlace() const {
    if (const TroopBattleAgent* const first = troop->GetTroopBattleAgent(0)) return first->object().position();
    const Vec3 head = troop->MoveTransform->position();
    return head.x < 0.01f || head.z < 0.01f ? m_march->CalcProgressPos() : head;  // the head isn't placed yet
}

void WOFViewBattleTroop::update() {
    ShowLine(troop->ShowsLine() && SeamlessManager::ShowsModels());
    const bool fightsForCity = m_march->DefenderID.Category() == EnumCategory::City && m_march->IsRunningBattle();
    TroopBattleAgent* const first = troop->GetTroopBattleAgent(0);
    // The effect needs both a running battle for a city and an agent to stand on. If either is
    // missing, 0 is passed in place of the effect, and the view itself serves as the object that
    // the call requires.
    m_cityBattle.Show(fightsForCity && first ? CLIENT_EFFECT_INFO::FX_FIELD_CITY_BATTLE_IN : 0,
                      first ? first->object() : object());
    if (GameCameraController::TroopObjID == OID()) {
        GameCameraController::SetPosition(MovingPlace());
        GameCameraController::TroopObjID = OID();  // any other move ends the following
    }
}

// The following ends here, as the view may stay for 3.25 seconds and update would go on moving the
// camera to a march that is over. The caller has to keep the view for the time returned; 0 means
// that it can go at once.
double WOFViewBattleTroop::Leave() {
    constexpr double kStays = 3.25;
    if (GameCameraController::TroopObjID == OID()) GameCameraController::TroopObjID = {};
    SoundManager::Stop_3DSFX(*troop->MoveTransform);
    return m_march->IsFinish() || m_march->IsResourceCollecting() ? kStays : 0;  // the troop still walks into the place
}

// The effect points away from the base that has fired.
void WOFViewBattleTroop::PlayMissileHit(const FIELD_MISSILE_ATTACK& missile) {
    if (missile.Type != EnumMissileType::User) return;
    const auto hit = EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_MISSILE_DAMAGE, troop->MoveTransform);
    if (!hit) return;
    // The base that fired may have no view at the moment. The way is then taken from the origin of
    // the map.
    const WOViewField* const shooter = WFieldObjContainer::FindFieldObject(missile.ShooterID);
    Vec3 way = troop->MoveTransform->position() - (shooter ? shooter->MovingPlace() : Vec3(0));
    way.y = 0;
    // A way of length 0 has no direction, so the effect keeps its rotation. With the troop at (10,
    // 0, 14) and the base at (7, 0, 10) the way is (3, 0, 4); the height was cleared to keep the
    // effect level.
    if (length(way) > 0) hit->object().setRotation(lookRotation(way));
    for (Animator* const animator : hit->object().getAll<Animator>()) animator->play("fx_field_missile_damage");
}

void WOFViewBattleTroop::LookAt() {
    if (SeamlessManager::ShowsModels()) GameCameraController::SetTargetPos(MovingPlace());
}
void WOFViewBattleTroop::Speak() {
    constexpr std::string_view kTexts[] = {"COMMON_ACCEL_NOTICE_1", "COMMON_ACCEL_NOTICE_2", "COMMON_ACCEL_NOTICE_3",
                                           "COMMON_ACCEL_NOTICE_4"};
    constexpr double kSeconds = 3;
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates) return;
    // Without a row for the hero the talk still opens, with an empty portrait key.
    const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(DummyFieldTask::HeroKind());
    plates->Open(this, Plate::WarTalk{.SpriteKey = std::string(hero ? hero->RoundPortraitSpriteKey : ""),
                                      .Message = std::string(kTexts[RandomBelow(std::size(kTexts))])});
    // The former timer has to end first, or it would close the new talk too early: with calls at 0
    // and 2 seconds, the talk closes at 5 and not at 3.
    m_talkEnd.end();
    m_talkEnd = after(kSeconds, [this] {
        // The plates are looked up again, as they may be gone by the time the timer fires.
        if (WorldPlates* const open = WorldPlates::Instance()) open->Close<Plate::WarTalk>(this);
    });
}

// Touches

enum MarchMenu {
    // The values are keys into the order table, and each relayed entry has to stand right after
    // its plain one, because MenuType adds 1 to get there. A new entry in between would shift the
    // menus of those below it.
    None,
    Goto,
    GotoRelayed,
    GotoScout,
    Return,
    ReturnRelayed,
    ReturnScout,
    PveEngage,
    PveEngageRelayed,
    PveNoEngage,
    PveNoEngageRelayed,
    Pvp,
    PvpRelayed,
    AllyTask
};

// Picks the menu for a march that stands before its battle. A base or an Empire monster gives Pvp;
// an Elite monster gives PveEngage, but PveNoEngage if a rally attacks it. Another kind of task,
// another target or a monster without a row gives None.
static MarchMenu BattleMenu(const FieldTaskObj& march) {
    if (march.FieldTaskKind() != EnumFieldTaskKind::Move) return None;
    if (march.DefenderID.Category() == EnumCategory::IsleUser) return Pvp;
    const auto* const monster =
        march.DefenderID.Category() == EnumCategory::Monster
            ? COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(march.DefenderID.KIND()))
            : nullptr;
    if (!monster) return None;
    const auto type = static_cast<EnumMonsterType>(monster->Type);
    if (type == EnumMonsterType::Empire) return Pvp;
    return type == EnumMonsterType::Elite && !march.IsRallyType() ? PveEngage : PveNoEngage;
}
static MarchMenu MenuOf(const FieldTaskObj& march) {
    const bool isScout = march.IsScout();
    switch (march.FieldTaskState) {
        case EnumFieldTaskState::GoToTarget: {
            // A march from an outpost to the player's own base is in the state GoToTarget, but it
            // is on its way home, so it gets the orders of a return.
            const bool isFromOutpost = march.AttackerID.Category() == EnumCategory::IsleOutpost &&
                                       march.DefenderID == User::Instance().IsleObjID;
            return isScout ? GotoScout : isFromOutpost ? Return : Goto;
        }
        case EnumFieldTaskState::ComebackHome:
            return isScout ? ReturnScout : Return;
        case EnumFieldTaskState::GoToRallyPoint:
        case EnumFieldTaskState::ReadyBattle:
            return isScout ? None : Goto;
        case EnumFieldTaskState::BattleThreadWait:
            return isScout ? None : BattleMenu(march);
        default:
            return None;
    }
}
// For the marches of others only the question of an ally's task counts. The player's own
// transports and invader events have no orders, whatever their state.
int WOFViewBattleTroop::MenuType() const {
    if (!Util::IsMyFieldTask(*m_march)) return m_march->IsAllyTask() ? AllyTask : None;
    if (m_march->FieldTaskKind() == EnumFieldTaskKind::Transport || m_march->IsInvaderEvent()) return None;
    const MarchMenu menu = MenuOf(*m_march);
    // Scouts must stay out of this list, as they have no relayed entry: GotoScout is 3, and adding
    // 1 would give Return. PveEngage is 7 and correctly becomes PveEngageRelayed, 8.
    const bool canRepeat = menu == Goto || menu == Return || menu == PveEngage || menu == PveNoEngage || menu == Pvp;
    // In MarchMenu, the entry for a repeated attack follows the usual one.
    return canRepeat && !m_march->RelayActionInfo.IsEmpty() ? menu + 1 : menu;
}

std::vector<eWorldObjectOrder> WOFViewBattleTroop::Menu() const {
    const auto category = static_cast<std::int64_t>(EnumCategory::FieldTask);
    return CLIENT_WORLDOBJECTORDER_INFO::Instance().GetMENUArray(category, MenuType());
}

void WOFViewBattleTroop::OnClick() {
    WFieldObjContainer::HideTarget();
    WOFViewCellCluster::Remove();
    Raise(UI_CLICK_FIELDOBJECT{OID()});
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_CLICK);
    // A dummy march only talks: it gets no menu, and the camera doesn't start to follow it.
    if (m_march->IsDummyType) return Speak();
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates || !SeamlessManager::ShowsModels()) return;
    plates->OpenFieldObjectMenu(this, Menu());
    GameCameraController::TroopObjID = OID();
}
// The march may arrive, fight or turn back while it is selected, which changes its orders.
void WOFViewBattleTroop::RefreshMenu() {
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates || !plates->FindHUD<GUI_HUDFieldObjectSelection>(this)) return;
    const auto orders = Menu();
    // With no orders left the menu goes, while the selection stays open, so the orders can come
    // back when the march changes again.
    plates->KeepHUD<GUI_HUDFieldObjectMenu>(this, !orders.empty(), {.operations = orders});
}
void WOFViewBattleTroop::OnOrder(eWorldObjectOrder order) {
    switch (order) {
        case eWorldObjectOrder::WorkAcceleration:
            // The state is tested again here, as the march may have stopped moving since the menu
            // was opened.
            if (m_march->IsMovingState()) FieldOrders::Give(order, OID());
            return;
        case eWorldObjectOrder::EnterCombat:
            // A result of 0 means that nothing stands against entering the battle; with any other
            // no request is sent.
            if (Util::CanFieldEnterBattle(OID(), false) == 0) SendHandle::SendGS_BATTLE_ENTER_REQ(OID(), false);
            return;
        case eWorldObjectOrder::ReturnCombat:
            return FieldOrders::Give(order, OID());
        case eWorldObjectOrder::FieldTroopInfo:
            SendHandle::SendGS_FIELD_TASK_INFO_REQ(OID());
            return;
        case eWorldObjectOrder::FieldStopRelayAction:
            SendHandle::SendGS_FIELD_TASK_RELAY_ACTION_CANCEL_REQ(OID());
            return;
        default:
            return;
    }
}

}  // namespace game
