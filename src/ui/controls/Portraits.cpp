/*
 * Finds the portrait for a category and kind by looking up the row in the table that belongs to
 * the category, then puts its sprite key on a widget. The helpers that return keys give an empty
 * one when the row is missing. The setters for defenders and mails also decide which of two
 * widgets is visible, and mails about players go on to SetPortraitRound, which may show a
 * downloaded picture.
 */
#include "ui/controls/Portraits.h"

#include "data/loading/QdtManager.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ISLE_RESOURCE_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"

namespace game::Util {
using enum EnumCategory;

static constexpr std::string_view kNoFace = "SPR_PORT_DFAULT_ROUND";

void SetPortraitSprite(Sprite* target, EnumCategory category, std::int64_t kind) {
    SpriteTo(target, GetPortraitSpriteKey(category, kind));
}
void SetBigPortraitSprite(Sprite* target, EnumCategory category, std::int64_t kind) {
    // Heroes are left out here, so for them, as for an unknown unit, the target keeps the sprite
    // it has.
    const auto* const unit = category == Hero ? nullptr : QdtManager::GetQDTUnit<IQDTBattleUnit>(category, kind, 0);
    if (unit) SpriteTo(target, unit->GetBigPortraitSpriteKey());
}
void SpriteToHeroPortraitRound(Sprite* target, std::int64_t heroKind) {
    const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(heroKind);
    SpriteTo(target, hero ? hero->RoundPortraitSpriteKey : kNoFace);
}
// Translates the building that makes a unit into the unit's category: BARRACK with kind 5 asks for
// the Soldier portrait of kind 5. Other buildings leave the target untouched.
void SetPortraitSprite(Sprite* target, eBuildingKind maker, std::int64_t kind) {
    const EnumCategory made = maker == eBuildingKind::HEROCAMP           ? Hero
                              : maker == eBuildingKind::BARRACK          ? Soldier
                              : maker == eBuildingKind::VEHICLE_FACTORY  ? Vehicle
                              : maker == eBuildingKind::AIRCRAFT_FACTORY ? Aircraft
                                                                         : NoneCategory;
    if (made != NoneCategory) SetPortraitSprite(target, made, kind);
}

// Takes a row of any table that has PortraitBIGSpriteKey, so the cases below needn't test for null
// themselves. Tables that name the field differently have their own test.
static std::string_view BigPortrait(const auto* row) {
    return row ? row->PortraitBIGSpriteKey : std::string_view();
}
static std::string_view BigPortraitOf(EnumCategory category, std::int64_t kind, std::int64_t level) {
    switch (category) {
        case Monster:
            return BigPortrait(COMMON_MONSTER_INFO::Instance().GetTABLE(kind));
        case IsleResource:
            // This table and the one for IsleOutpost are looked up by level as well as kind; the
            // other cases ignore `level`.
            return BigPortrait(COMMON_ISLE_RESOURCE_INFO::Instance().GetTABLE(kind, level));
        case ForgottenLab:
            return BigPortrait(COMMON_FORGOTTENLABORATORY_INFO::Instance().GetTABLE(kind));
        case District:
            return BigPortrait(COMMON_DISTRICT_INFO::Instance().GetDISTRICTBATTLE(kind));
        case IsleUser:
        case IsleUserAssault:
            // Players' bases share one picture, whatever their kind and level.
            return CLIENT_SPRITE_INFO::FIELD_BUILDING_PORTRAIT_HEADQUARTER;
        case GuildBuilding: {
            const auto* const row = COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(kind);
            return row ? row->SpritePortraitKey : std::string_view();
        }
        case IsleOutpost: {
            const auto* const row = COMMON_FIELD_BUILDING_INFO::Instance().GetTABLE(kind, level);
            return row ? row->PortraitSpriteKey : std::string_view();
        }
        case City:
        case CityTower: {
            const auto* const row = QdtManager::GetQDTSiege<IQDTSiegeInfo>(category, kind);
            return row ? row->GetPortraitBIGSpriteKey() : std::string_view();
        }
        default:
            return {};
    }
}
void SetDefenderPortraitBIGSpriteTo(Sprite* person, Sprite* building, const ObjID& defender, std::int64_t level) {
    const EnumCategory category = defender.Category();
    // These are the categories whose pictures go to `person`; the rest, including those without a
    // portrait, go to `building`. A new category in BigPortraitOf lands on `building` unless it is
    // added here too.
    const bool isPerson =
        category == Monster || category == IsleResource || category == ForgottenLab || category == District;
    // Both widgets are switched on each call, so a reused window doesn't keep the picture of an
    // earlier defender: after a Monster, an IsleOutpost hides `person` and shows `building`.
    if (person) person->object().setActive(isPerson);
    if (building) building->object().setActive(!isPerson);
    SpriteTo(isPerson ? person : building, BigPortraitOf(category, static_cast<std::int64_t>(defender.KIND()), level));
}

static std::string_view RoundPortraitOf(EnumCategory category, std::int64_t kind) {
    const auto portrait = [](const auto* row) { return row ? row->PortraitSpriteKey : std::string_view(); };
    switch (category) {
        case Monster:
            return portrait(COMMON_MONSTER_INFO::Instance().GetTABLE(kind));
        case IsleResource:
            return portrait(COMMON_ISLE_RESOURCE_INFO::Instance().GetTABLE(kind, 2));  // it is the same at each level
        case GuildBuilding:
            // The level is 0 because guild buildings are looked up by kind alone.
            return BigPortraitOf(GuildBuilding, kind, 0);
        default:
            // Looks up each remaining category as an invader, so a new one needs its own case;
            // from SetMailPortraitRound only IsleInvaderEvent gets here.
            return portrait(COMMON_GUILD_INVADER_EVENT_INFO::Instance().GetINVADER(kind));
    }
}
void SetMailPortraitRound(Sprite* portrait, CustomPortrait* custom, const ObjID& about, std::uint64_t imageID) {
    // Undoes what SetPortraitRound may have done for an earlier mail in the same widgets: a custom
    // picture disables the sprite, which would stay hidden without setEnabled.
    const auto show = [&](std::string_view key) {
        if (custom) custom->Deactivate();
        if (portrait) portrait->setEnabled(true);
        SpriteTo(portrait, key);
    };
    // Must come before the switch, so that a mail about nobody gets the default face whatever its
    // imageID is.
    if (about.IsEmpty()) return show(kNoFace);
    switch (about.Category()) {
        case EnumCategory::User:
        case IsleUser:
        case IsleOutpost:
            // These belong to players, so the picture follows from imageID and not from the kind
            // in `about`; an imageID of 0 gives the empty frame.
            return SetPortraitRound(portrait, custom, imageID);
        case Monster:
        case IsleResource:
        case GuildBuilding:
        case IsleInvaderEvent:
            return show(RoundPortraitOf(about.Category(), static_cast<std::int64_t>(about.KIND())));
        default:
            // Mails about other categories leave both widgets as they are.
            break;
    }
}

}  // namespace game::Util
