/*
 * Turns categories and row kinds into words for the screen. Two fixed tables pair buff and object
 * categories with text keys, and the lookups fall back to the enum's own text for a category
 * without a row. Resources, labs and roles are looked up by kind in the data tables and give an
 * empty string when no row exists. Reward names build on the name that ContentLook.cpp makes for
 * an ObjID, and add an amount or a word depending on the category. Portraits first find a sprite
 * key and then its text. Nothing here keeps state between calls.
 */
#include "data/shown/CategoryNames.h"

#include <algorithm>

#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/text/Format.h"
#include "data/loading/QdtManager.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "data/tables/COMMON_ROLE_INFO.h"

namespace game {

// A row without a measure gets "{0}", which is a format already, while the other measures are keys
// of texts that hold one. Whoever uses the measure has to tell the two apart.
struct BuffWords {
    EnumBuffCategory what;
    std::string_view name, measure = "{0}";
};
// Searched from the front by category, so a second row for the same category would never be found.
// The order of the rows doesn't matter otherwise.
static constexpr BuffWords kBuffs[] = {
    {EnumBuffCategory::TimeConstruct, "COMMON_BUFF_CATEGORY_CONSTRUCT", "COMMON_BUFF_DISPLAY_TIME_SECOND"},
    {EnumBuffCategory::TimeDestroy, "COMMON_BUFF_CATEGORY_DESTROY"},
    {EnumBuffCategory::TimeUpgrade, "COMMON_BUFF_CATEGORY_UPGRADE", "COMMON_BUFF_DISPLAY_TIME_SECOND"},
    {EnumBuffCategory::OutTurnPerTime, "COMMON_BUFF_CATEGORY_OUTTURNTIME", "COMMON_BUFF_DISPLAY_TIME_PER_HOUR"},
    {EnumBuffCategory::Capacity, "COMMON_BUFF_CATEGORY_CAPACITY"},
    {EnumBuffCategory::ConsumeResource, "COMMON_BUFF_CATEGORY_CONSUME_RESOURCE"},
    {EnumBuffCategory::ConsumeItem, "COMMON_BUFF_CATEGORY_CONSUME_ITEM", "COMMON_BUFF_DISPLAY_AMOUNT"},
    {EnumBuffCategory::BaseDamage, "COMMON_BUFF_CATEGORY_BASEDAMAGE"},
    {EnumBuffCategory::Defense, "BATTLE_STAT_INFORMATION_006"},
    {EnumBuffCategory::MaxLife, "COMMON_BUFF_CATEGORY_MAXLIFE"},
    {EnumBuffCategory::CP, "COMMON_BUFF_CATEGORY_CP"},
    {EnumBuffCategory::CC, "COMMON_BUFF_CATEGORY_CC"},
};
// A category that is missing from this table still shows up, by its enum text.
struct ObjectWords {
    EnumCategory objects;
    std::string_view name;
};
static constexpr ObjectWords kObjects[] = {
    {EnumCategory::Building, "COMMON_BUFF_DISPLAY_BUILDING"},
    {EnumCategory::Skill, "COMMON_BUFF_DISPLAY_SKILL"},
    {EnumCategory::Resource, "COMMON_BUFF_DISPLAY_RESOURCE_ALL"},
    {EnumCategory::Gun, "COMMON_BUFF_DISPLAY_GUN"},
    {EnumCategory::Cannon, "COMMON_BUFF_DISPLAY_CANNON"},
    {EnumCategory::Food, "COMMON_BUFF_DISPLAY_RESOURCE_FOOD"},
    {EnumCategory::Oil, "COMMON_BUFF_DISPLAY_RESOURCE_OIL"},
    {EnumCategory::Iron, "COMMON_BUFF_DISPLAY_RESOURCE_IRON"},
    {EnumCategory::Dollar, "COMMON_BUFF_DISPLAY_RESOURCE_DOLLAR"},
    {EnumCategory::Prisoner, "COMMON_BUFF_DISPLAY_PRISONER"},
    {EnumCategory::Injuries, "COMMON_BUFF_DISPLAY_INJURY"},
    {EnumCategory::Craft, "COMMON_BUFF_DISPLAY_PART"},
    {EnumCategory::Hero, "BASE_UI_LABORATORY_DETAIL_DESC_06"},
    {EnumCategory::Soldier, "COMMON_BUFF_DISPLAY_SOLDIER"},
    {EnumCategory::Vehicle, "COMMON_BUFF_DISPLAY_VEHICEL"},
    {EnumCategory::Aircraft, "COMMON_BUFF_DISPLAY_AIRCRAFT"},
};

std::string Util::GetNameFrom(EnumBuffCategory what) {
    const auto* const words = std::ranges::find(kBuffs, what, &BuffWords::what);
    return words == std::end(kBuffs) ? EnumText(what) : Text(words->name);
}
std::string Util::GetNameFrom(EnumCategory objects) {
    const auto* const words = std::ranges::find(kObjects, objects, &ObjectWords::objects);
    return words == std::end(kObjects) ? EnumText(objects) : Text(words->name);
}
std::string Util::GetNameFrom(EnumBuffCategory what, EnumCategory objects) {
    return GetNameFrom(what) + " " + GetNameFrom(objects);
}
// The enum's value is the row's kind. An unknown kind gives an empty string, but a row with an
// empty name gives a placeholder: kind 5 would read "(Resource.5)".
std::string Util::GetNameFrom(EnumResourcePoint points) {
    const auto kind = static_cast<std::int64_t>(points);
    const auto* const row = CLIENT_RESOURCE_INFO::Instance().GetTABLE(kind);
    if (!row) return {};
    return row->Name.empty() ? "(Resource." + std::to_string(kind) + ")" : Text(row->Name);
}
std::string_view Util::GetFormatOfMeasureFrom(EnumBuffCategory what) {
    const auto* const words = std::ranges::find(kBuffs, what, &BuffWords::what);
    return words == std::end(kBuffs) ? "{0}" : words->measure;
}

std::string Util::GetRewardNameFrom(const ObjID& reward) {
    const std::string name = GetNameFrom(reward);
    // GetNameFrom returns this very placeholder for a content without a name, such as "(Lab.7)".
    // The format must stay equal to the one in ContentLook.cpp, or placeholders would pass for
    // reward names.
    if (name == *Format("({0}.{1})", reward.Category(), reward.KIND())) return {};  // it has no name
    switch (reward.Category()) {
        case EnumCategory::Building:
        case EnumCategory::District:
            return name + " " + Text("BASE_UI_DISTRICT_DETAIL_DESC_11");
        case EnumCategory::Item:
            // An item's amount is in Value1: 5 of them end in " x5".
            return name + " x" + std::to_string(reward.Value1());
        case EnumCategory::Resource:
        case EnumCategory::Hero:
        case EnumCategory::Soldier:
        case EnumCategory::Vehicle:
        case EnumCategory::Aircraft:
        case EnumCategory::Boss:
        case EnumCategory::Artillery:
            // For these categories the number is taken from DatabaseID, not from Value1 as for
            // items.
            return name + std::to_string(reward.DatabaseID());
        default:
            // Reached by contents that have a name but no form as a reward, such as packages.
            return {};
    }
}
std::string Util::GetLabName(std::int64_t kind) {
    const auto* const row = COMMON_LAB_INFO::Instance().GetDEFAULT(kind);
    return row ? Text(row->Name) : "";
}
std::string Util::ChatRoleTitle(std::int64_t role, bool colored) {
    const auto* const row = COMMON_ROLE_INFO::Instance().GetTABLE(role);
    if (!row) return {};
    // The brackets are added before the colouring, so they take the colour of the title too.
    const std::string title = "[" + Text(row->NameKey) + "]";
    if (!colored) return title;
    switch (row->Type) {
        case EnumRoleType::Chief:
            return MakeLabelColorBBCodeText(title, FONT_COLOR::ORANGE_1);
        case EnumRoleType::Appoint:
            return MakeLabelColorBBCodeText(title, FONT_COLOR::SKYBLUE_2);
        case EnumRoleType::Wanted:
            return MakeLabelColorBBCodeText(title, FONT_COLOR::RED_1);
        default:
            // Roles of any other type are still wrapped in colour tags, in white, so a coloured
            // title differs from a plain one even then.
            return MakeLabelColorBBCodeText(title, FONT_COLOR::WHITE_1);
    }
}

std::string_view Util::GetPortraitSpriteKey(EnumCategory category, std::int64_t kind) {
    using enum EnumCategory;
    if (category == Hero) {
        const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(kind);
        return hero ? hero->PortraitSpriteKey : std::string_view();
    }
    // Relies on the order of EnumCategory: whatever lies from Soldier to Artillery is looked up as
    // a battle unit. A new value put between them would be treated as one too.
    const bool isUnit = (Soldier <= category && category <= Artillery);
    const auto* const unit = isUnit ? QdtManager::GetQDTUnit<IQDTBattleUnit>(category, kind, 0) : nullptr;
    return unit ? unit->GetPortraitSpriteKey() : std::string_view();
}
std::string Util::GetPortraitFrom(EnumCategory category, std::int64_t kind) {
    const std::string_view key = GetPortraitSpriteKey(category, kind);
    // An unknown kind and a category without portraits both arrive here as an empty key, so a
    // missing hero 12 reads "(Hero.12)".
    return key.empty() ? *Format("({0}.{1})", category, kind) : Text(key);
}

}  // namespace game
