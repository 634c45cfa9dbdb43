/*
 * Makes a message's text and link along one of three paths: a shared place, a notice with
 * parameters, or plain text passed through. A notice's type selects how its parameters are read,
 * looked up in the game's tables and put into a localized text. Helpers return an empty optional
 * when something needed is missing, and ParseMSG then falls back to what was sent, separately for
 * text and link. Shared places have their own format: GenerateShareMsg writes the fields with
 * semicolons between them and SharedPlace takes them apart again, so the two must change together.
 */
#include "model/chat/ChatParser.h"

#include <algorithm>

#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "data/rows/ItemAmount.h"
#include "data/shown/Amount.h"
#include "data/shown/CityText.h"
#include "data/shown/EquipmentColor.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/SkillLook.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_COMMANDER_INSIGNIA_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ISLE_RESOURCE_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "data/typed/AsWritten.h"
#include "model/items/EquipmentNames.h"

namespace game {

// Empty when a parameter is missing or unknown; the message is then shown as the server sent it.
using Made = std::optional<std::string>;

// Turns a failed Format into an empty result, which lets the caller show the sent message instead
// of a half-filled text.
template <class... Args>
static Made FillText(const std::string& text, const Args&... args) {
    auto filled = Format(text, args...);
    return filled.Ok() ? Made(std::move(*filled)) : std::nullopt;
}
template <class... Args>
static Made Fill(const ChatProperty& notice, const Args&... args) {
    return FillText(Util::Text(notice.TextKey), args...);
}

// Empty when the parameter isn't a number. Use this where a wrong number must stop the notice, and
// NumberOr0 where 0 will do.
static std::optional<std::int64_t> NumberIn(const std::string& parameter) {
    return ParseNumber<std::int64_t>(Trim(parameter));
}
static std::int64_t NumberOr0(const std::string& parameter) {
    return NumberIn(parameter).value_or(0);
}
// Without a nick the result is empty, so that no bare "[]" is shown.
static std::string InBrackets(const std::string& nick) {
    return nick.empty() ? "" : Util::AsWritten("[" + nick + "]");
}

// Looks a row up by the table's own keys. Test the result for null before use, as the callers here
// do.
template <class Table, class... Keys>
static auto RowOf(const Keys&... keys) {
    return Table::Instance().GetTABLE(keys...);
}
// Null covers both cases, a parameter that isn't a number and a hero that the table doesn't have,
// so callers need a single test.
static const HeroRow* HeroOf(const std::string& parameter) {
    const auto kind = NumberIn(parameter);
    return kind ? COMMON_HERO_INFO::Instance().GetDEFAULT(*kind) : nullptr;
}
static const IQDTCity* CityOf(const std::string& parameter) {
    const auto kind = NumberIn(parameter);
    return kind ? QdtManager::GetQDTCity<IQDTCity>(*kind) : nullptr;
}
// The grade's text key ends in the hero's Rare value: 3 reads "HERO_GRADE_3".
static std::string GradeOf(const HeroRow& hero) {
    return Util::Text("HERO_GRADE_" + std::to_string(hero.Rare));
}

// The tier affects only the colour, not the name.
static std::string ColoredEquipment(std::int64_t kind, std::int64_t tier) {
    // Clamping comes before the cast, so a huge number can't wrap when it is narrowed to int: 250
    // becomes 100, and -7 becomes -1.
    const int level = static_cast<int>(std::clamp<std::int64_t>(tier, -1, 100));
    return Util::MakeColoredBBCodeText(Util::GetEquipmentName(kind), Util::GetEquipmentTierColor(level));
}

// The notice that a player was lucky with a random box.
static Made LuckyDraw(const ChatObj& chat, const ChatProperty& p) {
    // The parameters are the package, the category, the kind and the amount, in that order. The
    // category decides which tables the kind is looked up in.
    const std::int64_t kind = NumberOr0(p.Param[2]), amount = NumberOr0(p.Param[3]);
    const auto* const package = RowOf<COMMON_PACKAGE_INFO>(NumberOr0(p.Param[0]));
    // An unknown package gives an empty name instead of stopping the notice.
    const std::string from = package ? Util::Text(package->Name) : "", nick = InBrackets(chat.SenderGuildNickName);
    if (NumberOr0(p.Param[1]) == static_cast<std::int64_t>(EnumCategory::Equipment)) {
        // For equipment the fourth parameter isn't an amount to show but the second key of the
        // item's row.
        const auto* const item = RowOf<COMMON_ITEM_EQUIP_INFO>(kind, amount);
        const auto* const look = RowOf<CLIENT_ITEM_EQUIP_INFO>(kind, std::int64_t{0});
        // The name of the item's level takes two steps: the item row gives LV, and LV finds the
        // row that carries the name.
        const auto* const level = item ? CLIENT_ITEM_EQUIP_INFO::Instance().GetCOMMANDERLV(item->LV) : nullptr;
        // Names that can't be found are passed as empty text, so the notice is still shown, with a
        // gap in it. Most other notices fall back to the sent message instead.
        return FillText(Util::Text("CHAT_NOTICE_GRITTING_EQUIP_GET"), nick, Util::AsWritten(chat.SenderUserName), from,
                        item && look ? Util::Text(look->Name) : "",
                        item && look && level ? Util::Text(level->Name) : "");
    }
    const auto* const item = RowOf<COMMON_ITEM_INFO>(kind);
    std::string name = item ? Util::Text(item->Name) : "";
    // The space is added only with a text to follow, so a name without one doesn't end in a blank.
    if (const std::string each = Util::MakeItemUseAmounString(kind); !each.empty()) name += " " + each;
    return FillText(Util::Text("CHAT_NOTICE_GRITTING_ITEM_GET"), nick, Util::AsWritten(chat.SenderUserName), from, name,
                    Util::MakeAmountString(amount));
}

// Each type has its own meaning for the parameter positions, so P[0] may be a name in one case and
// a table key in another. An empty result makes ParseMSG show the message as it was sent.
static Made MakeNotice(const ChatObj& chat, const ChatProperty& p) {
    using enum eChatSystemType;
    // The array has ten entries however many were sent. A missing parameter reads as empty text,
    // and the ParamCount tests below tell whether it really came.
    const auto& P = p.Param;
    switch (chat.SystemType) {
        case CHATTYPE_GUILD_CREATE:
        case CHATTYPE_GUILD_JOIN:
        case CHATTYPE_GUILD_QUIT:
        case CHATTYPE_GUILD_KICKED:
        case CHATTYPE_GUILD_SYSTEM:
            // Without a parameter the text is used as it stands and isn't passed through Format.
            return P[0].empty() ? Util::Text(p.TextKey) : Fill(p, P[0]);
        case CHATTYPE_SYSTEM:
        case CHATTYPE_LOCKREGION_STATUS_CHANGE:
        case CHATTYPE_GUILD_RAID_START:
        case CHATTYPE_GUILD_RAID_END:
            // These texts take no parameters. For the start and end of a raid, P[0] goes into the
            // link instead.
            return Util::Text(p.TextKey);
        case CHATTYPE_GROUP_INVITE:
        case CHATTYPE_GROUP_JOIN:
        case CHATTYPE_GROUP_LEAVE:
        case CHATTYPE_GROUP_KICKED:
        case CHATTYPE_FORGOTTENLAB_RUINS:
        case CHATTYPE_FORGOTTENLAB_FLOOR:
        case CHATTYPE_CASTLE_LEVELUP:
        case CHATTYPE_GLOBAL_PVP_RANK_NOTICE:
        case CHATTYPE_KILL_TERRORIST:
            return Fill(p, P[0]);
        case CHATTYPE_GUILD_FESTIVAL_RANK:
        case CHATTYPE_GUILD_INVADER_DEFENSE_RANK_PROUD:
        case CHATTYPE_GUILD_RAID_RANK_PROUD:
            // Needs three parameters; with a ParamCount of 2 the sent message is shown.
            return p.ParamCount > 2 ? Fill(p, P[0], P[1], P[2]) : std::nullopt;
        case CHATTYPE_GUILD_RAID_SPAWN:
        case CHATTYPE_GUILD_RAID_KILL:
            // Only the fifth parameter belongs to the text. MakeLink reads the earlier ones for
            // the raid's details.
            return Fill(p, P[4]);
        case CHATTYPE_GUILD_ROLE_ASSIGN:
        case CHATTYPE_ROLE_ASSIGN: {
            // P[1] is the role's key. Too few parameters and an unknown role both end in a null
            // row, and so in the sent message.
            const auto* const role = p.ParamCount >= 2 ? RowOf<COMMON_ROLE_INFO>(NumberOr0(P[1])) : nullptr;
            return role ? Fill(p, P[0], Util::Text(role->NameKey)) : std::nullopt;
        }
        case CHATTYPE_RALLY_SHARE:
            // A level of "12" becomes "Lv.12", while an empty one leaves out the "Lv." too. P[5]
            // isn't used here because it is the link.
            return Fill(p, P[0].empty() ? "" : "Lv." + P[0], InBrackets(P[1]), Util::Text(P[2]), P[3], P[4],
                        Util::AsWritten(chat.SenderUserName));
        case CHATTYPE_MAIL_SHARE: {
            // What P[1] means depends on the mail type in P[0]: a city's key for BattleCity,
            // otherwise a text key for the level line. If P[0] isn't a number, the comparison is
            // unequal and this branch is taken.
            if (NumberIn(P[0]) != static_cast<std::int64_t>(EnumMail::BattleCity)) {
                return Fill(p, Util::TextFormat("COMMON_UI_LEVEL", Util::Text(P[1])), Util::Text(P[2]));
            }
            const IQDTCity* const city = CityOf(P[1]);
            return city ? Fill(p, Util::TextCityGrade(*city), Util::Text(P[2])) : std::nullopt;
        }
        case CHATTYPE_RESOURCE_PARTY_SEND:
            if (p.ParamCount <= 2) return {};
            // P[0] is the middle part of the text key, and P[1] is the amount, formatted for
            // display.
            return Fill(p, Util::Text("COMMON_RESOURCE_" + P[0] + "_NAME"), Util::MakeAmountString(NumberOr0(P[1])),
                        P[2]);
        case CHATTYPE_RESOURCE_PARTY_RECV:
            if (p.ParamCount <= 2) return {};
            // The same resource and amount as in the sending case, but one position later, because
            // P[0] comes first here.
            return Fill(p, P[0], Util::Text("COMMON_RESOURCE_" + P[1] + "_NAME"),
                        Util::MakeAmountString(NumberOr0(P[2])));
        case CHATTYPE_COMMANDER_RANK_PROMOTED:
            return Fill(p, Util::Text(COMMON_COMMANDER_INSIGNIA_INFO::GetRANKNameKey(NumberOr0(P[0]))));
        case CHATTYPE_RANDOMBOX_LUCKY:
            // LuckyDraw handles unknown rows itself, so only the number of parameters is tested
            // here.
            return p.ParamCount > 2 ? LuckyDraw(chat, p) : std::nullopt;
        case CHATTYPE_BATTLEPOWER:
            return Fill(p, InBrackets(chat.SenderGuildNickName), Util::AsWritten(chat.SenderUserName), NumberOr0(P[0]));
        case CHATTYPE_EVENTRANKING: {
            const auto* const title = COMMON_RANKING_INFO::Instance().GetMAILTITLE(NumberOr0(P[1]));
            // An unknown ranking, or one without a notification title, would leave a hole in the
            // sentence, so the sent message is shown.
            if (!title || title->NotificationTitle.empty()) return {};
            return Fill(p, P[0], Util::Text(title->NotificationTitle), NumberOr0(P[2]));
        }
        case CHATTYPE_EQUIP_CREATE:
        case CHATTYPE_EQUIP_MIX:
        case CHATTYPE_EQUIP_UPGRADE: {
            const auto kind = NumberIn(P[0]), tier = NumberIn(P[1]);
            // The row under key 0 is tested first, so that a kind without one never reaches the
            // name and colour lookup.
            if (!kind || !tier || !RowOf<CLIENT_ITEM_EQUIP_INFO>(*kind, std::int64_t{0})) return {};
            return Fill(p, ColoredEquipment(*kind, *tier));
        }
        case CHATTYPE_EQUIP_AWAKEN: {
            // The parameters carry no tier for this notice, so this fixed one is passed to choose
            // the colour.
            constexpr std::int64_t kAwakened = 4;
            const auto kind = NumberIn(P[1]);
            if (!kind || !RowOf<CLIENT_ITEM_EQUIP_INFO>(*kind, std::int64_t{0})) return {};
            return Fill(p, P[0], ColoredEquipment(*kind, kAwakened), P[2]);
        }
        case CHATTYPE_BUILDING_LEVEL: {
            // A level that isn't a number stops this notice, whereas the VIP notice below shows 0
            // in that case.
            const auto level = NumberIn(P[0]);
            return level ? Fill(p, *level) : std::nullopt;
        }
        case CHATTYPE_VIPLV:
            return Fill(p, NumberOr0(P[0]));
        case CHATTYPE_FIRSTKILL_TERRORIST:
        case CHATTYPE_FIRSTKILL_PLUNDERER:
        case CHATTYPE_FIRSTKILL_ELITE: {
            const auto* const monster = RowOf<COMMON_MONSTER_INFO>(NumberOr0(P[0]));
            return monster ? Fill(p, monster->Level, Util::Text(monster->Name)) : std::nullopt;
        }
        case CHATTYPE_HERO_JOIN: {
            // P[0] isn't shown, but it must be a number for the notice to be made. The hero comes
            // from P[1], unlike in the hero cases below.
            const HeroRow* const hero = NumberIn(P[0]) ? HeroOf(P[1]) : nullptr;
            return hero ? Fill(p, GradeOf(*hero), Util::Text(hero->Name)) : std::nullopt;
        }
        case CHATTYPE_HERO_LEVELUP:
        case CHATTYPE_HERO_GRADE: {
            constexpr int kRareHero = 3;
            const HeroRow* const hero = HeroOf(P[0]);
            if (!hero) return {};
            // The grade is passed only for a level-up of a hero with Rare 3 or more. It goes in
            // front and moves the name and P[1] one place on, so the localized text has to expect
            // that order.
            const bool withGrade = chat.SystemType == CHATTYPE_HERO_LEVELUP && hero->Rare >= kRareHero;
            return withGrade ? Fill(p, GradeOf(*hero), Util::Text(hero->Name), P[1])
                             : Fill(p, Util::Text(hero->Name), P[1]);
        }
        case CHATTYPE_HERO_EQUIPMENU_LEVELUP: {
            const HeroRow* const hero = HeroOf(P[0]);
            // The hero, the kind and the level are all required. The hero's KIND also goes into
            // the name lookup, since the name is asked for together with its wearer.
            const auto kind = NumberIn(P[1]), level = NumberIn(P[2]);
            if (!hero || !kind || !level) return {};
            return Fill(p, Util::Text(hero->Name), Util::GetEquipmentName(*kind, hero->KIND), *level);
        }
        case CHATTYPE_HERO_SKILL_LEVELUP: {
            const HeroRow* const hero = HeroOf(P[0]);
            const auto skill = NumberIn(P[1]), level = NumberIn(P[2]);
            // A skill that isn't a number gives an empty name, which the next line treats like a
            // skill without a name.
            const std::string name = skill ? Util::GetHeroSkillNamebySkillKIND(*skill) : "";
            return hero && level && !name.empty() ? Fill(p, Util::Text(hero->Name), name, *level) : std::nullopt;
        }
        case CHATTYPE_SIEGEWAR_START: {
            const IQDTCity* const city = p.ParamCount > 1 ? CityOf(P[0]) : nullptr;
            // The position comes from the city's row in the local tables and not from the
            // parameters.
            return city ? Fill(p, Util::TextCityGradeName(*city), city->GetPosX(), city->GetPosZ()) : std::nullopt;
        }
        case CHATTYPE_SIEGEWAR_READY: {
            const IQDTCity* const city = p.ParamCount > 1 ? CityOf(P[0]) : nullptr;
            // With exactly two parameters no time was sent, and the table's constant is used. With
            // three, P[2] must be a number: "10" gives 10 minutes.
            const auto minutes =
                p.ParamCount == 2 ? std::int64_t{COMMON_SIEGE_INFO::SYSTEM_CHAT_READY_TIME} : NumberIn(P[2]);
            if (!city || !minutes) return {};
            return Fill(p, *minutes, Util::TextCityGradeName(*city), city->GetPosX(), city->GetPosZ());
        }
        case CHATTYPE_SIEGEWAR_END: {
            const IQDTCity* const city = p.ParamCount > 2 ? CityOf(P[0]) : nullptr;
            // The city is P[0]; P[1] and P[2] together make the guild's name.
            return city ? Fill(p, Util::TextCityGradeName(*city), Util::GetTextGuildName(P[1], P[2])) : std::nullopt;
        }
        case CHATTYPE_GUILD_BOOKMARK_CREATE: {
            const auto icon = NumberIn(P[0]), x = NumberIn(P[1]), y = NumberIn(P[2]);
            // The icon's row gives the bookmark its name. Without that row or either coordinate,
            // the sent message is shown.
            const auto* const row = icon ? COMMON_GUILD_INFO::Instance().GetBOOKMARKICON(*icon) : nullptr;
            return row && x && y ? Fill(p, *x, *y, Util::Text(row->Name), P[3]) : std::nullopt;
        }
        // A type that isn't listed above shows its message as sent, even if it has parameters.
        default:
            return {};
    }
}

// The link of a notice: where a click leads, or how a raid went.
static Made MakeLink(eChatSystemType type, const ChatProperty& p) {
    using enum eChatSystemType;
    const auto& P = p.Param;
    switch (type) {
        case CHATTYPE_RALLY_SHARE:
            // The link was sent ready-made. An empty P[5] is still a result, so it gives an empty
            // link and not the fallback to SentParam.
            return P[5];
        case CHATTYPE_GUILD_RAID_START:
            return Util::TextFormat("GUILD_CHAT_RAID_START_DESC", P[0]);
        case CHATTYPE_GUILD_RAID_SPAWN:
            // Reads the first four parameters, while the notice's text takes the fifth.
            return Util::TextFormat("GUILD_CHAT_RAID_SUMMON_DESC", P[0], Util::Text(P[1]), P[2], P[3]);
        case CHATTYPE_GUILD_RAID_KILL:
            return Util::TextFormat("GUILD_CHAT_RAID_DEAFEAT_DESC", P[2]);
        case CHATTYPE_GUILD_RAID_END:
            return Util::TextFormat("GUILD_CHAT_RAID_END_DESC", P[0]);
        // Empty, so that ParseMSG uses the message's SentParam as the link.
        default:
            return {};
    }
}

// Places

static std::string_view DigitsAt(std::string_view text, std::size_t at) {
    // Returns the run of digits that starts at this position, empty if there is none. The position
    // may equal the text's length but not exceed it, or substr would throw.
    std::size_t end = at;
    while (end < text.size() && '0' <= text[end] && text[end] <= '9') ++end;
    return text.substr(at, end - at);
}
// The returned x and y are views into the given text, so they are valid only while that text lives
// unchanged.
std::optional<ChatParser::Place> ChatParser::FindPlace(std::string_view text) {
    constexpr std::size_t kMostDigits = 4;
    // After a "<" that doesn't fit, the search goes on with the next one, so "<<1,2>" is found at
    // position 1.
    for (std::size_t at = 0; (at = text.find('<', at)) != text.npos; ++at) {
        const std::string_view x = DigitsAt(text, at + 1);
        const std::size_t comma = at + 1 + x.size();
        // The length is tested before the comma is read, since the text may end right after the
        // digits. Five digits, as in "<12345,6>", don't count as a place.
        if (x.empty() || x.size() > kMostDigits || comma >= text.size() || text[comma] != ',') continue;
        std::size_t second = comma + 1;
        while (second < text.size() && text[second] == ' ') ++second;  // some phones put a space after each comma
        const std::string_view y = DigitsAt(text, second);
        const std::size_t end = second + y.size();
        if (y.empty() || y.size() > kMostDigits || end >= text.size() || text[end] != '>') continue;
        // For "go <12,34>" at is 3, the comma is at 6 and end is 9, so the length is 7, both
        // brackets included.
        return Place{at, end + 1 - at, x, y};
    }
    return {};
}

// The name of a shared object: translated if possible, unless a player chose the name.
static std::string SharedName(EnumCategory category, std::int64_t kind, int level, const std::string& name) {
    // If the row is unknown here, the name from the message is used, so a shared object still has
    // one.
    const auto textOf = [&](const auto* row) { return row ? Util::Text(row->Name) : name; };
    switch (category) {
        case EnumCategory::User:
        case EnumCategory::IsleOutpost:
            return name;
        case EnumCategory::Monster:
            return textOf(RowOf<COMMON_MONSTER_INFO>(kind));
        case EnumCategory::IsleResource:
            // The level is part of this table's key, unlike in the other tables here.
            return textOf(RowOf<COMMON_ISLE_RESOURCE_INFO>(kind, std::int64_t{level}));
        case EnumCategory::GuildBuilding:
            return textOf(COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(kind));
        case EnumCategory::City: {
            const auto* const city = QdtManager::GetQDTCity<IQDTCity>(kind);
            return city ? Util::Text(city->GetNameKey()) : name;
        }
        default:
            // For other categories the message carries a text key in place of a name.
            return Util::Text(name);
    }
}
// Takes apart what GenerateShareMsg made. A bare "<12,34>" has one part and comes back unchanged.
static std::string SharedPlace(const std::string& message) {
    constexpr std::size_t kParts = 6;  // category, kind, level, name, guild and the place itself
    const auto parts = Split(message, ';');
    const auto category = ParseNumber<int>(parts[0]);
    // The number of parts is tested before the second is read. This test also covers parts[2] to
    // parts[5] below.
    const auto kind = parts.size() < kParts ? std::nullopt : ParseNumber<std::int64_t>(parts[1]);
    if (!category || !kind) return message;  // a player typed the place by hand
    // A level that can't be read counts as 0, and level 0 is left out of the name tag.
    const int level = ParseNumber<int>(parts[2]).value_or(0);
    const std::string name = SharedName(static_cast<EnumCategory>(*category), *kind, level, std::string(parts[3]));
    // The last part begins with the space that GenerateShareMsg wrote, as in " <12,34>", so it can
    // follow the name directly.
    return Util::MakeNameTagText(level == 0 ? "" : std::to_string(level), parts[4], name + std::string(parts[5]));
}
static ChatText ShowPlace(const std::string& message) {
    std::string text = Util::TextFormat("COMMON_BOOKMARK_SHARE_POSITION_1", SharedPlace(message));
    // Searched again in the finished text, because the surrounding sentence and the name tag have
    // moved the place.
    const auto place = ChatParser::FindPlace(text);
    if (!place) return {message, {}};
    // Copies are needed: x and y point into text, which the replacement below changes.
    const std::string x(place->x), y(place->y);
    text.replace(place->at, place->length,
                 Util::MakeLabelColorBBCodeText("[u]X:" + x + ",Y:" + y + "[/u]", FONT_COLOR::GREEN_1));
    // The link is rebuilt from the digits, so "<12, 34>" also gives "12,34", without the space.
    return {text, x + "," + y};
}

std::string ChatParser::GenerateShareMsg(const ObjID& target, int level, std::string_view guildNick,
                                         std::string_view name, const FieldCell& place) {
    const std::string where = "<" + std::to_string(place.x) + "," + std::to_string(place.y) + ">";
    // With no object to name, only the place is sent, in the form that a player could also type.
    if (target.IsEmpty() || target.Category() == EnumCategory::CellCluster) return where;
    // The order of the fields must match the parts that SharedPlace reads, and the semicolons are
    // its separators. An empty name is sent as a blank.
    return *Format("{0};{1};{2};{3};{4}; {5}", static_cast<int>(target.Category()), target.KIND(), level,
                   name.empty() ? " " : name, guildNick, where);
}

ChatText ChatParser::ParseMSG(const ChatObj& chat) {
    const std::string asWritten = Util::AsWritten(chat.SentMessage);
    // Comes before the test for Property, so a shared place is shown as a place whatever else its
    // text holds.
    if (chat.SystemType == eChatSystemType::CHATTYPE_COORD_SHARE) return ShowPlace(asWritten);
    if (!chat.Property) return {asWritten, chat.SentParam};
    // Text and link fall back independently: a notice with an unknown parameter can show the sent
    // message and still have its own link.
    return {MakeNotice(chat, *chat.Property).value_or(asWritten),
            MakeLink(chat.SystemType, *chat.Property).value_or(chat.SentParam)};
}

}  // namespace game
