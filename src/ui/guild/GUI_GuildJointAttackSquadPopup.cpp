/*
 * Works out power, load and squads once, when a PARAM is built from a march or a defence, and
 * later only draws them. ShowAll pairs slot i with squad i, and OnClickHero relies on the same
 * pairing to find the hero that was tapped.
 */
#include "ui/guild/GUI_GuildJointAttackSquadPopup.h"

#include "data/shown/Amount.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskDetailData.h"
#include "model/field/FieldTaskOwner.h"
#include "ui/player/DetailWindows.h"

namespace game {
// How much the squads can bring home: their full load if they gather, only a part of it if they plunder.
static std::int64_t LoadOf(const FieldTaskDetailData& march) {
    const bool gathers = Util::IsResourceFieldTask(march.FieldTask);
    // The rates are parts of 10,000: a squad that can plunder 2,000 at a rate of 5,000 counts for
    // 1,000. Whatever is not a PVP plunder takes the corps rate; a gathering march ignores the
    // rate altogether.
    const std::int64_t rate = Field::IsPlunderPVP(march.FieldTask)
                                  ? COMMON_CONST_INFO::LOOTING_BPRATE_PLUNDER_PVP_LOADAGE
                                  : COMMON_CONST_INFO::LOOTING_BPRATE_PLUNDER_CORPS_LOADAGE;
    std::int64_t load = 0;
    for (const SquadData& squad : march.Squads) {
        // Multiplied before it is divided, as a rate below 10,000 divided first would become 0.
        load += gathers ? squad.collectionLoadage : squad.plunderLoadage * rate / 10'000;
    }
    return load;
}
GUI_GuildJointAttackSquadPopup::PARAM::PARAM(const FieldTaskDetailData& march)
    : userID(march.UserID), battlePower(march.BattlePower), load(LoadOf(march)), squads(march.Squads) {}
GUI_GuildJointAttackSquadPopup::PARAM::PARAM(const SquadOperationData& defence)
    : userID(defence.UserID), battlePower(defence.BattlePower), squads(defence.Squads) {
    // A defence counts the whole plunder load of each squad, without the rate that LoadOf applies
    // to a march.
    for (const SquadData& squad : squads) load += squad.plunderLoadage;
}

void GUI_GuildJointAttackSquadPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_GuildJointAttackSquadPopup::ShowAll);
}
void GUI_GuildJointAttackSquadPopup::ShowAll() {
    lbl_BattlePower->text = Util::MakeAmountString(m_param.battlePower, {.fullset = true});
    lbl_Capacity->text = Util::MakeAmountString(m_param.load, {.fullset = true});
    // Goes over the slots and not the squads, so that unused slots are hidden too: with three
    // squads, slots 3 and 4 go dark. Squads beyond the last slot are not drawn.
    for (std::size_t i = 0; i < squadSlots.size(); ++i) {
        const SquadData* const squad = i < m_param.squads.size() ? &m_param.squads[i] : nullptr;
        const auto kind = squad ? static_cast<std::int64_t>(squad->HeroID.KIND()) : 0;
        const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(kind);
        // Set before the skip below, or a slot without a squad or a known hero would stay visible.
        squadSlots.objectAt(i).setActive(squad && hero);
        if (!squad || !hero) continue;
        const SquadSlot& slot = squadSlots[i];
        slot.Slot_Hero->Show(ShownHero(kind, squad->HeroLV, {squad->HeroAwakenLV, squad->HeroAwakenPiece}));
        (*slot.Slot_Hero)->BindButtonEvent({*this, [this, i] { OnClickHero(static_cast<int>(i)); }});
        Util::SpriteTo(slot.spr_RegisterableUnit, Util::GetBattleUnitBranchSpriteKey(hero->UnitType));
        const std::int64_t units = squad->SoldierCount + squad->VehicleCount + squad->AircraftCount;
        slot.lbl_UnitCount->text = Util::MakeAmountString(units, {.fullset = true});
    }
}

void GUI_GuildJointAttackSquadPopup::OnClickHero(int squad) {
    // The slot number serves as the squad's index. ShowAll binds a slot's tap only after it has
    // found a squad at that index.
    Util::OpenHeroDetailInfo(m_param.userID, m_param.squads[static_cast<std::size_t>(squad)].HeroID);
}

static const Named<GUI_GuildJointAttackSquadPopup> s_named;

}  // namespace game
