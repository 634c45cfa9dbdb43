/*
 * Shows a monster together with the fights around it. Refresh brings damage, units and the first
 * battle effect in line with the record and the marches, and remembers what it showed in members
 * so that repeated calls don't start things twice. Events move the camera to the monster, let it
 * talk or play tax effects, with routines doing the delayed parts. MenuType judges the monster,
 * the guild and the player's marches, and OnClick uses the result to attack at once or to open a
 * menu. Leave ends what still runs and tells how long the view must remain.
 */
#include "world/field/WOFViewMonster.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/CLIENT_MONSTER_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Collider.h"
#include "engine/Timer.h"
#include "events/FieldEvents.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/MyGuild.h"
#include "world/WorldPlates.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldOrders.h"
#include "world/field/SeamlessManager.h"
#include "world/sound/SoundManager.h"

namespace game {

void WOFViewMonster::Refresh() {
    WOViewField::Refresh();
    if (Monster().eMonsterType == EnumMonsterType::Empire) ShowDamage();
    ShowUnits();
    ShowFirstBattle();
    const bool isSummoned =
        Monster().isMyGuildRaidMonster() && Center && MyGuild::GuildInvaderEventContainer().TakeRaidSummon(OID());
    if (!isSummoned) return;
    m_summon.Show(CLIENT_EFFECT_INFO::FX_RAID_MONSTER_SUMMON_EFFECT, *Center);
    m_units->Tell(&MonsterUnitFSM::Appear);
    after(0.15, [this] { SoundManager::Play_SFX(Defines::SFX_FIELD_RAID_SUMMON_SOUND, Center); });
}
// The march that fights the monster: the player's own, or somebody else's.
static ObjID AttackerOf(const ObjID& monster) {
    const FieldTaskContainer& tasks = Field::FieldTaskContainer();
    const auto mine = tasks.GetDataByDefenderTargetID(monster);
    // The player's own march wins over others, so the units face it even if somebody else fights
    // at the same time.
    if (mine && mine->IsBattleState()) return mine->MyObjID;
    for (const auto& march : tasks.GetDataByTargetID(monster)) {
        if (march->IsRunningBattle()) return march->MyObjID;
    }
    return {};
}
void WOFViewMonster::ShowUnits() {
    const auto* const row = CLIENT_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(OID().KIND()));
    if (!m_units) {
        // Looked up once, before MonsterUnits is added: a model that carries the state machine
        // itself is the one that walks.
        m_isUnit = object().get<MonsterUnitFSM>() != nullptr;
        m_units = object().getOrAdd<MonsterUnits>();
        // Without a row the list of units is empty, but m_units is still set, so later calls can
        // use it.
        m_units->Create(OID(), row ? row->CategoryKindPosList : List<ObjID>());
    }
    const ObjID attacker = AttackerOf(OID());
    // Units notice the end of a fight themselves.
    if (std::exchange(m_fights, attacker) == attacker || attacker.IsEmpty()) return;
    m_units->Tell([&](MonsterUnitFSM& unit) { unit.Fight(attacker); });
}
Vec3 WOFViewMonster::MovingPlace() const {
    // A walking model leaves the place of its object, so its Center tells where it really is.
    return m_isUnit ? Center->position() : WOViewField::MovingPlace();
}
void WOFViewMonster::ShowPlates(WorldPlates& plates, bool isOnScreen) {
    const FODMonster& monster = Monster();
    // The casts avoid whole-number division: 30 of 120 HP gives 0.25 instead of 0. A maximum of 0
    // gives an empty bar.
    const float rate = monster.HPMax > 0 ? static_cast<float>(monster.HP) / static_cast<float>(monster.HPMax) : 0;
    plates.Keep(
        this, isOnScreen,
        Plate::Name{.AlwaysShowName = false, .isMyGuildRaidMonster = monster.isMyGuildRaidMonster(), .HPRate = rate});
    ShowBonus(plates, isOnScreen);
}

// Shows an effect during the player's fight with a monster that was never beaten before.
void WOFViewMonster::ShowFirstBattle() {
    const auto march = Field::FieldTaskContainer().GetDataByDefenderTargetID(OID());
    if (march && march->IsRunningBattle()) {
        if (m_firstBattle || User::FirstContentsContainer().DidFirstKill(OID())) return;
        m_firstBattle = EffectManager::PlayEffect("fx_field_firstbattlepoint", Center, {.attach = true});
    } else if (m_firstBattle && (!march || march->IsCombackHome())) {
        m_firstBattle->Stop();
    }
}

// The view stays until the explosion is over.
double WOFViewMonster::Leave() {
    // A talk that is still waiting would otherwise open its plate on a monster that is leaving.
    m_talk.stop();
    if (m_units) m_units->Tell(&MonsterUnitFSM::Die);
    if (m_firstBattle) m_firstBattle->Stop();
    PlayExplosion();
    const EnumMonsterType type = Monster().eMonsterType;
    // Guild raid and elite monsters stay for 4 seconds, the others for 1.5.
    return type == EnumMonsterType::GuildRaid || type == EnumMonsterType::Elite ? 4 : 1.5;
}

static std::int64_t TaxEffect(EnumResourcePoint tax) {  // 0 for others
    switch (tax) {
        case EnumResourcePoint::GuildTaxFood:
            return CLIENT_EFFECT_INFO::FX_FIELD_REWARD_RESOURCE_FOOD;
        case EnumResourcePoint::GuildTaxOil:
            return CLIENT_EFFECT_INFO::FX_FIELD_REWARD_RESOURCE_OIL;
        case EnumResourcePoint::GuildTaxIron:
            return CLIENT_EFFECT_INFO::FX_FIELD_REWARD_RESOURCE_IRON;
        case EnumResourcePoint::GuildTaxDollar:
            return CLIENT_EFFECT_INFO::FX_FIELD_REWARD_RESOURCE_DOLLAR;
        default:
            return 0;
    }
}
void WOFViewMonster::OnGameEvent(std::string_view, const EventParam& param) {
    WorldPlates* const plates = WorldPlates::Instance();
    if (const auto* const target = param.As<FIELD_OBJECT_TARGETING_SHOW>()) {
        GameCameraController::SetTargetPos(SeamlessManager::CameraFocus(OID(), MovingPlace()),
                                           {.height = HeightCorrection::CALCULATE});
        // A stopped Talk never reaches its own Close, so the plate is closed here before a new
        // text may start.
        m_talk.stop();
        if (plates) plates->Close<Plate::WarTalk>(this);
        if (!target->text.empty()) m_talk = run(Talk(target->text));
    } else if (const auto* const gain = param.As<UI_SHOW_GUILD_TAX_GAIN_EFFECT>()) {
        std::vector<std::int64_t> effects;
        for (const auto& [tax, amount] : gain->dicTax) effects.push_back(TaxEffect(tax));
        // While m_taxes is set, a further gain starts no second series.
        if (!m_taxes) m_taxes = run(ShowTaxes(std::move(effects)));
    } else if (const auto* const march = param.As<DATA_BASE_INFO_FIELDTASK_AFFECT_ME>()) {
        // Only an empire monster answers, and only to marches of the kind Move.
        const bool talks = Monster().eMonsterType == EnumMonsterType::Empire &&
                           march->fieldTaskID.KIND() == static_cast<std::uint64_t>(EnumFieldTaskKind::Move);
        if (!plates || !talks) return;
        plates->Open(this, Plate::MarchTalk{.eUIType = Plate::MarchTalk::UIType::EMPIRE_SUBTITLE,
                                            .id = march->fieldTaskID,
                                            .attackedMe = march->attackedMe});
    }
}
// The text is taken by value because the routine outlives the event that brought it.
Routine WOFViewMonster::Talk(std::string text) {
    co_await seconds(1);
    // Fetched after the wait, since the plates may have gone during that second.
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates) co_return;
    plates->Open(this, Plate::WarTalk{.SpriteKey = std::string(Defines::HERO_ETHAN_SPRITEKEY), .Message = text});
    co_await seconds(3);
    plates->Close<Plate::WarTalk>(this);
}
Routine WOFViewMonster::ShowTaxes(std::vector<std::int64_t> effects) {
    for (const std::int64_t effect : effects) {
        if (effect) EffectManager::PlayEffect(effect, &object());
        // The pause follows skipped entries too: if the first tax has no effect, the second still
        // starts after 0.05 seconds.
        co_await seconds(0.05);
    }
}

// Touches

void WOFViewMonster::PlayClickSound() const {
    const auto* const row = COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(OID().KIND()));
    if (row) SoundManager::Play_SFX(std::int64_t{row->sfx_sound});
}

// These numbers go to OpenMenu as the menu type, so their values matter: Default is 1, 2 is left
// out, and Elite to Raid run from 4 to 7.
enum MonsterMenu { None, Default, Fighting = 3, Elite, Empire, EmpireWithoutGuild, Raid };

// The order of the tests decides. An empire monster never reaches the test for fights, and a
// running fight of the player comes before the raid and elite menus.
int WOFViewMonster::MenuType() const {
    const EnumMonsterType type = Monster().eMonsterType;
    const bool hasGuild = !User::Instance().GuildID.IsEmpty();
    if (type == EnumMonsterType::Empire) return hasGuild ? Empire : EmpireWithoutGuild;
    // Whose march counts depends on the type: for a raid only the rally leader's, for an elite
    // monster any but a rally member's, for a normal one every march of the player in battle.
    const auto fights = [type](const auto& march) {
        if (!Util::IsMyFieldTask(*march) || !march->IsBattleState()) return false;
        if (type == EnumMonsterType::GuildRaid) return march->IsRallyLeader();
        return type == EnumMonsterType::Normal || (type == EnumMonsterType::Elite && !march->IsRallyMember());
    };
    if (std::ranges::any_of(Field::FieldTaskContainer().GetDataByTargetID(OID()), fights)) return Fighting;
    if (type == EnumMonsterType::GuildRaid) return hasGuild && Monster().isMyGuildRaidMonster() ? Raid : None;
    return type == EnumMonsterType::Elite && hasGuild ? Elite : Default;
}

// There is nothing to choose for a normal monster, so a touch orders the attack.
void WOFViewMonster::OnClick() {
    if (!TakeClick()) return;
    // If the player already fights this normal monster, MenuType gives Fighting and the menu opens
    // instead of a second attack order.
    if (Monster().eMonsterType == EnumMonsterType::Normal && MenuType() == Default) {
        const auto* const touched = object().get<BoxCollider>();
        // The centre of the collider is an offset from the object, so the camera aims at the body.
        // Without a collider it aims at the object's position.
        GameCameraController::SetTargetPos(object().position() + (touched ? touched->center : Vec3(0)));
        OnOrder(eWorldObjectOrder::FieldAttack);
    } else {
        OpenMenu(static_cast<std::int64_t>(OID().Category()), MenuType());
    }
    FieldOrders::KeepSearching();
}
std::span<const eWorldObjectOrder> WOFViewMonster::Orders() const {
    using enum eWorldObjectOrder;
    static constexpr eWorldObjectOrder kOrders[] = {FieldInformatoin, FieldGotoScout, FieldAttack,
                                                    FieldJointAttack, EnterCombat,    ReturnCombat};
    return kOrders;
}

}  // namespace game
