/*
 * Shows a player's base and reacts to what happens to it. start runs what is shown once, two parts
 * of it only at the player's own base; Refresh keeps shield, damage and plates in step with the
 * record. Game events launch missiles and end the effect that ShowNanoMonster left in
 * m_nanoMonster. The menu for a touch depends on who owns the base, on its guild and on the
 * marches to it.
 */
#include "world/field/WOFViewUser.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "core/math/Random.h"
#include "core/time/GameTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_PLUNDER_PAYBACK_INFO.h"
#include "events/FieldEvents.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "world/WorldPlates.h"
#include "world/graphics/InstancedRenderers.h"
#include "world/sound/SoundManager.h"

namespace game {
using enum eWorldObjectOrder;

bool WOFViewUser::IsMine() const {
    return OID() == User::Instance().IsleObjID;
}

void WOFViewUser::HideFlag(const SceneObject& base) {
    for (const InstancingFlag* const flag : base.getAll<InstancingFlag>()) flag->object().setActive(false);
}
void WOFViewUser::start() {
    HideFlag(object());
    if (anim_CoustomEffect) {  // so that not all bases move alike
        // The start is a fraction from 0 to 0.999: 250 gives 0.25. The cast has to come before the
        // division, as integers would always give 0.
        anim_CoustomEffect->play(anim_CoustomEffect->state().name, 0, static_cast<float>(RandomBelow(1000)) / 1000);
    }
    if (!IsMine()) return;
    ShowNanoMonster();
    PlayPayback();
}

// The effect of the base's shield. The system's shield comes first, then the guild's, then the player's.
static std::int64_t ShieldEffectOf(const FODIsleUser& isle) {
    using enum FieldObjectState_EnumKIND;
    if (isle.Is(SHIELD_SYSTEM)) return COMMON_CONST_INFO::BASE_CAMP_SYSTEM_SHIELD_EFFECT_KIND;
    if (isle.Is(SHIELD_GUILD)) return COMMON_CONST_INFO::BASE_CAMP_GUILD_SHIELD_EFFECT_KIND;
    return isle.Is(SHIELD_USER) ? COMMON_CONST_INFO::BASE_CAMP_SHIELD_EFFECT_KIND : 0;
}
void WOFViewUser::Refresh() {
    WOViewField::Refresh();
    // Kind 0 means no shield, and it is passed on too, so that an earlier shield doesn't stay.
    m_shield.Show(ShieldEffectOf(Isle()), object(), {.keepsSize = true});
    ShowDamage();
}
void WOFViewUser::ShowPlates(WorldPlates& plates, bool isOnScreen) {
    plates.Keep(this, isOnScreen, Plate::Name{.isCheckLoopState = Isle().OwnerID != User::ObjID()});
    ShowRally(plates, isOnScreen);
}

// Shown while a hero whom the player doesn't have yet is on the way, if the player has seen the hero's operation.
void WOFViewUser::ShowNanoMonster() {
    constexpr std::int64_t kHero = 9;
    constexpr std::uint64_t kOperation = 20;
    const auto isHis = [](const auto& hero) { return hero.Kind() == kHero; };
    if (User::HeroContainer().Exists(isHis)) return;
    const auto tasks = User::UserTimedTaskManager().Of(EnumAcceleration::AchieveHero);
    const bool comes = std::ranges::any_of(
        tasks, [](const auto& task) { return task->TargetObjID == User::ObjID() && task->Duration() >= 0; });
    const auto marks = User::NewMarkContainer().GetCollection(EnumNewMark::Operation);
    if (!comes || std::ranges::none_of(marks, [](const ObjID& mark) { return mark.KIND() == kOperation; })) return;
    // Kept so that OnGameEvent can stop it when the task finishes. The conditions above are tested
    // at the view's start, not at each Refresh.
    m_nanoMonster = EffectManager::PlayEffect("fx_field_nanomonster_event", &Part("DM_FX"), {.attach = true});
}

void WOFViewUser::PlayPayback() const {
    // The flag is cleared only once an effect has started; if PlayEffect returns nothing, it stays
    // set for a later call.
    if (!LocalData::PaybackEffectPlay ||
        !EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_PAYBACK, &Part("DM_FX")))
        return;
    LocalData::PaybackEffectPlay = false;
    // Stores a moment on GameTimer's clock in seconds, not a length: at 100 s, a delay of 5 gives
    // 105.
    LocalData::PaybackEffectDelayTime =
        COMMON_PLUNDER_PAYBACK_INFO::EFFECT_DELAY_TIME + std::chrono::duration<float>(GameTimer::Now()).count();
}

void WOFViewUser::OnGameEvent(std::string_view eventID, const EventParam& param) {
    const auto* const missile = param.As<FIELD_MISSILE_ATTACK>();
    // The base compares the shooter with itself, so a missile from another base launches nothing
    // here.
    if (missile && missile->ShooterID == OID() && missile->Type == EnumMissileType::User)
        LaunchMissile(missile->FieldTaskID);
    if (eventID == GameEvent::ID::FIELD_DUMMY_TASK_FINISH_NFY && m_nanoMonster) m_nanoMonster->Stop();
}
void WOFViewUser::LaunchMissile(const ObjID& target) const {
    const auto launch =
        EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_MISSILE_LAUNCH, &Part("slot_fixed_bottom"));
    if (!launch) return;
    const auto march = Field::FieldTaskContainer().GetData(target);
    Vec3 way = (march ? march->CalcProgressPos() : Vec3(0)) - MovingPlace();
    // The direction is flattened before its length is tested: (3, 5, 4) becomes (3, 0, 4), and a
    // march straight above leaves zero, which gives no direction to look in. The effect then keeps
    // the rotation it came with.
    way.y = 0;
    if (length(way) > 0) launch->object().setRotation(lookRotation(way));
    for (Animator* const animator : launch->object().getAll<Animator>()) animator->play("fx_field_missile_launch");
}

// Touches

void WOFViewUser::PlayClickSound() const {
    IsMine() ? SoundManager::Play_SFX(Defines::SFX_FIELD_HEADQUARTER) : WOViewField::PlayClickSound();
}

int WOFViewUser::MenuType() const {
    const std::int64_t guild = User::GuildDBID();
    // 0 means no guild. Without the first test, the own base of a player without a guild could
    // match by 0 == 0 and get a guild menu.
    const bool isOfGuild = guild != 0 && Isle().GuildID == guild;
    if (IsMine()) {
        const bool hasOutpost = std::ranges::any_of(Field::FieldObjectContainer().MyIsles(), [](const auto& isle) {
            return isle->MyObjID.Category() == EnumCategory::IsleOutpost;
        });
        // The player's own base has menus 1 to 4: in a guild but without an outpost gives 1 + 2 +
        // 0 = 3.
        return 1 + 2 * isOfGuild + hasOutpost;
    }
    if (guild == 0) return 7;
    if (isOfGuild) return 5;
    const auto marches = Field::FieldTaskContainer().GetDataByTargetID(OID());
    const auto isMyRally = [](const auto& march) { return march->IsRallyType() && Util::IsMyFieldTask(*march); };
    // A base outside the player's guild gives 8 instead of 6 while a rally march of the player's
    // is aimed at it.
    return std::ranges::any_of(marches, isMyRally) ? 8 : 6;
}
std::span<const eWorldObjectOrder> WOFViewUser::Orders() const {
    static constexpr eWorldObjectOrder kOrders[] = {
        Customizing,     FieldInformatoin,    FieldGotoScout, FieldAttack,   FieldJointAttack,
        FieldJoinAttack, FieldDefenseSupport, OutpostStay,    FieldBaseBuff, DefenceDeckInfo,
    };
    return kOrders;
}

}  // namespace game
