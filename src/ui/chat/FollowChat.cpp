// Opens what a touched line of the chat tells of.
#include "core/Enums.h"
#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/text/Number.h"
#include "core/time/GameTimer.h"
#include "data/loading/QdtManager.h"
#include "data/shown/LocalizedText.h"
#include "events/ClientEvents.h"
#include "model/field/FieldTaskObj.h"
#include "model/guild/GuildManager.h"
#include "requests/Field.h"
#include "requests/Mail.h"
#include "ui/chat/ChatLine.h"
#include "ui/guild/GUI_GuildJointAttackInfoWindow.h"
#include "ui/items/GUI_EquipmentInfoPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/DetailWindows.h"
#include "ui/shop/GUI_Utility.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "world/camera/GameCameraController.h"

namespace game {

// Reads the notice's parameters from `first` on as numbers; empty if the line doesn't have them all.
template <class... T>
static std::optional<std::tuple<T...>> ValuesOf(const ChatObj& chat, std::size_t first) {
    if (!chat.Property) return {};
    // The braces matter: they fix the evaluation from left to right, so first++ gives each type
    // its own parameter. ValuesOf<int, std::uint64_t, int>(chat, 1) reads parameters 1, 2 and 3 in
    // that order.
    const std::tuple read{ParseNumber<T>(chat.Property->Param.at(first++))...};
    // One unreadable number makes the whole result empty, so callers never work with half a set.
    const bool isAll = std::apply([](const auto&... each) { return (each.has_value() && ...); }, read);
    if (!isAll) return {};
    return std::apply([](const auto&... each) { return std::tuple(*each...); }, read);
}
static bool MayGoToField() {
    // Both checks can show the player a message, so call this only when the line has proved to
    // hold a target.
    return !Util::ShowFieldBlock() && Util::CheckFieldMoveAndShowAlarm();
}

// The server's answer moves the view there.
static void LookFor(std::string_view x, std::string_view y) {
    // A coordinate that can't be read counts as 0, so a request still goes out, with the cell as
    // Clipped() returns it.
    const FieldCell cell{ParseNumber<int>(x).value_or(0), ParseNumber<int>(y).value_or(0)};
    SendHandle::SendGS_FIELD_POS_SEARCH_REQ(cell.Clipped(), EnumFieldObjectFindType::ChatRally);
}
static void ToSharedPlace(const ChatObj& chat) {
    const std::string_view place = chat.Link();
    const auto comma = place.find(',');
    // For "120,345" the comma is at 3, which gives "120" and "345". A link without a comma ends
    // here before the field checks can show anything.
    if (comma == place.npos || !MayGoToField()) return;
    LookFor(place.substr(0, comma), place.substr(comma + 1));
}
static void ToBookmark(const ChatObj& chat) {
    if (chat.Property && MayGoToField()) LookFor(chat.Property->Param[1], chat.Property->Param[2]);
}
static void ToRaid(const ChatObj& chat) {
    if (chat.Property) LookFor(chat.Property->Param[2], chat.Property->Param[3]);
}
static void ToCity(const ChatObj& chat) {
    const auto city = ValuesOf<std::int64_t, std::int64_t>(chat, 0);
    // The parameters are tested first, so a line without a readable city does nothing at all
    // instead of raising an alarm about moving.
    if (!city || !MayGoToField()) return;
    const auto [kind, number] = *city;
    const auto* const row = QdtManager::GetQDTCity<IQDTCity>(kind);
    if (!row) return;
    Util::ShowOnField(
        {.cell = {row->GetPosX(), row->GetPosZ()}, .target = ObjID(EnumCategory::City, kind, number), .click = true});
}
static void ToRally(const ChatObj& chat) {
    if (!MayGoToField()) return;
    // A missing or unreadable parameter 5 becomes 0, which the loop takes as "any march" and so
    // settles for the first attack in the list.
    const std::int64_t wanted = std::get<0>(ValuesOf<std::int64_t>(chat, 5).value_or(std::tuple(0)));
    for (const auto& march : GuildManager::GetMemberBattle().Attack) {
        if (wanted == 0 || march->MyObjID.Value1() != wanted) continue;
        // The rally was found but no longer waits for members. Leaving the loop leads to the toast
        // below, the same as when no march fits.
        if (march->IsRallyType() && !march->IsRallyWait()) break;
        const Vec3 place = march->GetStartPos();
        const FieldCell cell{static_cast<int>(place.x), static_cast<int>(place.z)};
        // Holds a copy of the id rather than the march, because outside the field it runs only
        // after the stage has changed.
        const auto open = [rally = march->MyObjID] { Open<GUI_GuildJointAttackInfoWindow>({rally}); };
        if (!GameFlow::IsAt(StageType::StageField)) {
            return Util::ShowOnField({.cell = cell, .target = march->AttackerID, .click = true, .onField = open});
        }
        // Already on the field, so no change of stage is needed. The old windows must go before
        // open() runs, or the rally's window would be closed with them.
        GUIScene::Instance()->CloseAllWindowExceptMainScreenWindows();
        HistoryManager::Instance().ClearUIStack();
        GameCameraController::SetTargetPos({place.x, 0, place.z}, {.height = HeightCorrection::CALCULATE});
        return open();
    }
    ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_GUILD_GATHER_END"));
}

static void ToReport(const ChatObj& chat) {
    const auto mail = ValuesOf<std::int64_t, std::int64_t>(chat, 3);
    if (!mail) return;
    const auto [id, expires] = *mail;  // game time in seconds
    // The line carries seconds while the timer compares milliseconds: 5000 becomes 5000000. An
    // expired report is refused here without asking the server.
    if (GameTimer::IsPastTime(expires * 1000)) return void(ToastMessage::ShowFirst(Util::Text("E_MAIL_EXPIRED")));
    SendHandle::SendGS_MAIL_SHARE_GET_REQ(chat.SenderUserID, id, expires);
}
static void ToEquipment(const ChatObj& chat) {
    const auto equipment = ValuesOf<std::int64_t, std::int64_t>(chat, 0);
    if (!equipment) return;
    const auto [kind, level] = *equipment;
    Open<GUI_EquipmentInfoPopup>({.pieces = {{ObjID(EnumCategory::Equipment, kind), level}}});
}
// The position is a template argument so that each variant has the plain signature that the table
// in FollowChat stores. ToHero<2> reads parameters 2 and 3, ToHero<3> reads 3 and 4.
template <std::size_t first>
static void ToHero(const ChatObj& chat) {
    if (!chat.Property) return;
    const auto hero = ValuesOf<std::uint64_t, std::uint64_t>(chat, first);
    // Unlike a line without parameters, which is passed over silently, numbers that can't be read
    // are reported to the player.
    if (!hero) return void(ToastMessage::Show(Util::Text("E_HERO_NOT_FOUND")));
    Util::OpenHeroDetailInfo(chat.SenderUserID, ObjID(std::get<0>(*hero), std::get<1>(*hero)));
}
static void ToLuckyBox(const ChatObj& chat) {
    // Category, kind and count stand in parameters 1 to 3; parameter 0 isn't used here.
    const auto gift = ValuesOf<int, std::uint64_t, int>(chat, 1);
    if (!gift) return;
    const auto [category, kind, count] = *gift;
    GUI_Utility::OpenPackage_GetLucky(static_cast<EnumCategory>(category), kind, count);
}

bool FollowChat(const ChatObj& chat) {
    using enum eChatSystemType;
    static constexpr std::pair<eChatSystemType, void (*)(const ChatObj&)> kWays[] = {
        {CHATTYPE_COORD_SHARE, ToSharedPlace},
        {CHATTYPE_GUILD_BOOKMARK_CREATE, ToBookmark},
        {CHATTYPE_GUILD_RAID_SPAWN, ToRaid},
        {CHATTYPE_SIEGEWAR_START, ToCity},
        {CHATTYPE_SIEGEWAR_READY, ToCity},
        {CHATTYPE_RALLY_SHARE, ToRally},
        {CHATTYPE_MAIL_SHARE, ToReport},
        {CHATTYPE_RANDOMBOX_LUCKY, ToLuckyBox},
        {CHATTYPE_EQUIP_CREATE, ToEquipment},
        {CHATTYPE_EQUIP_MIX, ToEquipment},
        {CHATTYPE_EQUIP_UPGRADE, ToEquipment},
        {CHATTYPE_HERO_JOIN, ToHero<2>},
        {CHATTYPE_HERO_LEVELUP, ToHero<2>},
        {CHATTYPE_HERO_GRADE, ToHero<2>},
        {CHATTYPE_HERO_EQUIPMENU_LEVELUP, ToHero<3>},
        {CHATTYPE_HERO_SKILL_LEVELUP, ToHero<3>},
    };
    // To make another kind of line lead somewhere, add a pair to the table; a type that isn't
    // listed ends with false.
    const auto* const way = std::ranges::find(kWays, chat.SystemType, [](const auto& each) { return each.first; });
    if (way == std::end(kWays)) return false;
    way->second(chat);
    // True even if the handler opened nothing, for instance because a rally is over. GUI_ChatPopup
    // then doesn't offer its menu for the line.
    return true;
}

}  // namespace game
