/*
 * Finds the name and the icon that stand for a content, given its category and kind. A switch over
 * the category picks the table to ask, and a missing row or an unlisted category yields an empty
 * key. For names, GetNameFrom then turns an empty key into a visible placeholder, whereas the
 * sprite functions hand the empty key on to the caller. The equipment functions stand apart: they
 * join or colour texts found by tier or level.
 */
#include "data/shown/ContentLook.h"

#include "data/loading/QdtManager.h"
#include "data/shown/EquipmentColor.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ACCELERATOR_INFO.h"
#include "data/tables/CLIENT_HERO_INFO.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/CLIENT_PACKAGE_INFO.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"

namespace game::Util {

// The text key of a content's name; empty if it has none.
static std::string_view NameKey(EnumCategory category, std::int64_t kind) {
    // Takes a row of any type that has a Name, so one null check serves all the tables below.
    const auto nameOf = [](const auto* row) { return row ? row->Name : std::string_view(); };
    switch (category) {
        case EnumCategory::Building:
            return nameOf(COMMON_BUILDING_INFO::Instance().GetDEFAULT(kind));
        // Resources are named by the item table, so their kinds and those of items must not
        // overlap there.
        case EnumCategory::Resource:
        case EnumCategory::Item:
            return nameOf(COMMON_ITEM_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Package:
            return nameOf(COMMON_PACKAGE_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Hero:
            return nameOf(COMMON_HERO_INFO::Instance().GetDEFAULT(kind));
        case EnumCategory::Soldier:
        case EnumCategory::Vehicle:
        case EnumCategory::Aircraft:
        case EnumCategory::Boss:
        case EnumCategory::Artillery: {
            // Units of these categories are read through a common interface, so the name comes
            // from a method instead of a field.
            const auto* const unit = QdtManager::GetQDTUnit<IQDTIdentity>(category, kind, 0);
            return unit ? unit->GetName() : std::string_view();
        }
        default:
            return {};
    }
}
std::string GetNameFrom(const ObjID& content) {
    const auto kind = static_cast<std::int64_t>(content.KIND());
    // Must come before NameKey, which knows no districts and would lead to the placeholder. The
    // kind itself is filled into the text as the district's number.
    if (content.Category() == EnumCategory::District) return TextFormat("BASE_UI_DISTRICT_DETAIL_DESC_01", kind);
    const std::string_view key = NameKey(content.Category(), kind);
    // GetRewardNameFrom rebuilds this placeholder to recognise contents without a name, so change
    // both together.
    return key.empty() ? *Format("({0}.{1})", content.Category(), kind) : Text(key);
}

static std::string_view Portrait(const auto* row) {
    return row ? row->SpritePortraitKey : std::string_view();
}

// Ordinary equipment ignores the tier. For a commander's, the tier's name goes in front, and a
// tier without a row gives an empty string, not the bare name.
std::string GetEquipmentName(std::string_view nameKey, bool isCommanderEquip, int tier) {
    if (!isCommanderEquip) return Text(nameKey);
    const auto* const row = CLIENT_ITEM_EQUIP_INFO::Instance().GetCOMMANDERTIER(tier);
    return row ? Text(row->Name) + " " + Text(nameKey) : std::string();
}
std::string MakeEquipmentLVText(std::int64_t level, bool colored) {
    const auto* const row = CLIENT_ITEM_EQUIP_INFO::Instance().GetCOMMANDERLV(level);
    if (!row) return {};
    const std::string name = Text(row->Name);
    // The level serves twice, for the row of the name and for the colour. Levels outside 0 to 5
    // have no colour of their own and turn white.
    return colored ? MakeColoredBBCodeText(name, GetEquipmentTierColor(static_cast<int>(level))) : name;
}

// The category and the kind are both unpacked from the one number. Some categories, such as
// buildings and gems, share one fixed sprite, so their kind plays no part.
std::string_view GetIconSpriteKey(std::uint64_t contentID) {
    const auto kind = static_cast<std::int64_t>(ObjID::GetKIND(contentID));
    switch (ObjID::GetCategory(contentID)) {
        case EnumCategory::Building:
            return "SPR_REQUIERMENT_BUILDING";
        case EnumCategory::Lab: {
            const auto* const row = COMMON_LAB_INFO::Instance().GetDEFAULT(kind);
            return row ? row->Icon : std::string_view();
        }
        case EnumCategory::GuildLab: {
            const auto* const row = COMMON_GUILD_RESEARCH_INFO::Instance().GetDEFAULT(kind);
            return row ? row->Icon : std::string_view();
        }
        case EnumCategory::Awaken:
        case EnumCategory::AwakenEx:
            return "SPR_REQUIERMENT_HERO_GRADE";
        case EnumCategory::Resource:
            // The icon of a resource comes from the resource table, while GetItemSpriteName looks
            // up the same kind in the item table, so the two functions may give different sprites.
            return Portrait(CLIENT_RESOURCE_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Item:
            return Portrait(CLIENT_ITEM_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Gem:
            return "SPR_REQUIERMENT_DIAMOND";
        case EnumCategory::HeroSkill:
            return CLIENT_HERO_INFO::LIMIT_GRADE_SPRITE_KEY;
        case EnumCategory::Accelerator:
            return Portrait(CLIENT_ACCELERATOR_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Package:
        case EnumCategory::UnPackage:
            return Portrait(CLIENT_PACKAGE_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Hero: {
            const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(kind);
            // This is the round portrait. GetPortraitSpriteKey in CategoryNames.cpp reads another
            // field of the same row.
            return row ? row->RoundPortraitSpriteKey : std::string_view();
        }
        default:
            return {};
    }
}

std::string_view GetItemSpriteName(std::uint64_t contentID) {
    const auto kind = static_cast<std::int64_t>(ObjID::GetKIND(contentID));
    switch (ObjID::GetCategory(contentID)) {
        case EnumCategory::Item:
        case EnumCategory::Resource:
            return Portrait(CLIENT_ITEM_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Package:
            return Portrait(CLIENT_PACKAGE_INFO::Instance().GetTABLE(kind));
        default:
            return {};
    }
}

void SetIcon(engine::Sprite* target, const ObjID& content) {
    SpriteTo(target, GetIconSpriteKey(content.ContentID()));
}

}  // namespace game::Util
