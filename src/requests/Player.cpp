/*
 * Builds and sends the requests that concern the player: account link, roles, profile, secondary
 * users, marks, bookmarks, settings and server transfer. Most functions fill one request struct
 * and return what Send returns. Some check their input or the player's state first, in a chain of
 * && that ends in Send, so a failed check returns false and nothing leaves. The chain also fixes
 * the order of the checks, which matters because the one for the server shows a message. Deleting
 * new marks is the exception to one request for each call, as a long list is split.
 */
#include "requests/Player.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/PlayerMessage.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "engine/Device.h"
#include "model/User.h"
#include "model/player/UserBaseData.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "net/request/GS_ACCOUNT.h"
#include "net/request/GS_BUFF.h"
#include "net/request/GS_DEVELOP.h"
#include "net/request/GS_FIRST.h"
#include "net/request/GS_ROLE.h"
#include "net/request/GS_TRANS.h"
#include "net/request/GS_USE.h"
#include "net/request/GS_USER.h"
#include "net/request/GS_VIP.h"
#include "platform/login/AuthInfo.h"

namespace game {

bool SendHandle::SendGS_ACCOUNT_LINK_INFO_REQ(std::string_view accountID) {
    return Send(request::GS_ACCOUNT_LINK_INFO_REQ{.AccountID = accountID});
}
bool SendHandle::SendGS_FIRST_TIME_RECORD_ADD_REQ(std::int64_t contentID) {
    return Send(request::GS_FIRST_TIME_RECORD_ADD_REQ{.ContentID = contentID});
}
bool SendHandle::SendGS_DEVELOP_GM_BOT_SEQUENCE_SET_REQ(std::uint64_t userID, std::string_view properties) {
    // The request holds the id as a signed number. The cast keeps the value of ids up to the
    // largest int64; a greater one would turn negative.
    return Send(request::GS_DEVELOP_GM_BOT_SEQUENCE_SET_REQ{.UserID = static_cast<std::int64_t>(userID),
                                                            .Properties = properties});
}
bool SendHandle::SendGS_DEVELOP_GM_BOT_SEQUENCE_GET_DATA_REQ() {
    return Send(request::GS_DEVELOP_GM_BOT_SEQUENCE_GET_DATA_REQ{});
}
bool SendHandle::SendGS_ROLE_INFO_LIST_REQ() {
    return Send(request::GS_ROLE_INFO_LIST_REQ{});
}
bool SendHandle::SendGS_ROLE_ASSIGN_REQ(std::uint64_t assignUID, std::uint64_t assignKIND) {
    return Send(request::GS_ROLE_ASSIGN_REQ{.AssignUID = assignUID, .AssignKIND = assignKIND});
}
bool SendHandle::SendGS_ROLE_DISCHARGE_REQ(std::uint64_t contentID) {
    return Send(request::GS_ROLE_DISCHARGE_REQ{.RoleContentID = contentID});
}

// Tells whether the action is barred, and shows the player why when it is. The caller picks the
// server state to test and passes the result, since not all actions use the same one. Because of
// the toast it isn't a silent query: call it only when the action is really wanted, and after the
// checks that should fail quietly.
static bool IsElsewhere(bool elsewhere) {
    if (elsewhere) PlayerMessage::Toast(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
    return elsewhere;
}
bool SendHandle::SendGS_USER_FIND_NAME_REQ(std::string_view name) {
    // With an empty name, && stops before the request is built, and the caller gets false.
    return !name.empty() && Send(request::GS_USER_FIND_NAME_REQ{.Name = name});
}
bool SendHandle::SendGS_USER_FIND_NAME_NEW_REQ(std::string_view name) {
    return !name.empty() && Send(request::GS_USER_FIND_NAME_NEW_REQ{.Name = name});
}
bool SendHandle::SendGS_USER_NAME_UPDATE_REQ(std::string_view name, std::int32_t ticketKind) {
    // The name is checked first, so an empty one fails without a toast. On an away server the
    // toast appears and Send isn't reached.
    return !name.empty() && !IsElsewhere(RuntimeData::IsInAwayServer()) &&
           Send(request::GS_USER_NAME_UPDATE_REQ{.KIND = ticketKind, .Name = name});
}
bool SendHandle::SendGS_USER_IMAGE_UPDATE_REQ(std::uint64_t imageID) {
    // Same order as for the name: an image id of 0 fails silently, before the server is looked at.
    return imageID != 0 && !IsElsewhere(RuntimeData::IsInAwayServer()) &&
           Send(request::GS_USER_IMAGE_UPDATE_REQ{.ImageID = imageID});
}
bool SendHandle::SendGS_USER_MODEL_UPDATE_REQ(std::uint64_t modelID) {
    // Unlike the image, the model has no check for the server here; only the id 0 is held back.
    return modelID != 0 && Send(request::GS_USER_MODEL_UPDATE_REQ{.ModelID = modelID});
}
bool SendHandle::SendGS_USER_COMMANDER_INFO_REQ(std::int64_t databaseID) {
    // The id is signed, so the test refuses negative values as well as 0.
    return databaseID > 0 && Send(request::GS_USER_COMMANDER_INFO_REQ{.UserDataBaseID = databaseID});
}
bool SendHandle::SendGS_USER_SECONDARY_CREATE_REQ() {
    // Without auth info the call ends here and shows nothing. The key is read from the local data
    // at the time of the call, so it must be stored there before.
    return Util::HasAuthInfo() && !IsElsewhere(RuntimeData::IsInAwayServer()) &&
           Send(request::GS_USER_SECONDARY_CREATE_REQ{.AuthKey = LocalData::AuthEncryptKey.Value(),
                                                      .OSVersion = engine::device().operatingSystem});
}
bool SendHandle::SendGS_USER_SECONDARY_LOGIN_REQ(std::uint64_t userID) {
    // This one tests for the invasion server, where creating a secondary user tests for the away
    // server. Keep the two apart when changing either condition.
    return Util::HasAuthInfo() && !IsElsewhere(RuntimeData::IsInInvasionServer()) &&
           Send(request::GS_USER_SECONDARY_LOGIN_REQ{.UserID = static_cast<std::int64_t>(userID),
                                                     .AuthKey = LocalData::AuthEncryptKey.Value(),
                                                     .OSVersion = engine::device().operatingSystem});
}
bool SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(const ObjID& mark) {
    // The braces make a span of length 1 over the caller's mark, which picks the overload for many
    // marks. The span copies nothing and is used only during this call.
    return SendGS_USER_NEWMARK_DELETE_REQ({&mark, 1});
}
// Sends the marks in batches and returns true only if there was at least one mark and Send
// succeeded for each batch. With 120 marks, three requests leave, with 50, 50 and 20 marks.
bool SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(std::span<const ObjID> marks) {
    constexpr std::size_t kAtOnce = 50;
    // An empty list skips the loop, so it yields false.
    bool sent = !marks.empty();
    // The step is capped at what is left, because subspan must not start beyond the end. With 20
    // marks left it moves on by 20, which empties the span and ends the loop.
    for (; !marks.empty(); marks = marks.subspan(std::min(marks.size(), kAtOnce))) {
        const auto next = marks.first(std::min(marks.size(), kAtOnce));
        // Send stands before && so that it runs for later batches even after one has failed. The
        // other way round, the first failure would keep the rest from being sent.
        sent = Send(request::GS_USER_NEWMARK_DELETE_REQ{.NewMarkID = {next.begin(), next.end()}}) && sent;
    }
    return sent;
}
bool SendHandle::SendGS_USER_SECONDARY_LIST_REQ() {
    return Send(request::GS_USER_SECONDARY_LIST_REQ{});
}
bool SendHandle::SendGS_USER_BOOKMARK_CREATE_REQ(std::int32_t kind, std::string_view name, std::int32_t posX,
                                                 std::int32_t posY, const ObjID& targetObjID) {
    return Send(request::GS_USER_BOOKMARK_CREATE_REQ{
        .Kind = kind, .Name = name, .PosX = posX, .PosY = posY, .TargetObjID = targetObjID});
}
bool SendHandle::SendGS_USER_BOOKMARK_MODIFY_REQ(const ObjID& id, std::string_view name, std::int32_t posX,
                                                 std::int32_t posY) {
    return Send(request::GS_USER_BOOKMARK_MODIFY_REQ{.BookmarkID = id, .Name = name, .PosX = posX, .PosY = posY});
}
bool SendHandle::SendGS_USER_BOOKMARK_UPDATE_REQ(const ObjID& id, std::int32_t kind, std::string_view name,
                                                 std::int32_t posX, std::int32_t posY) {
    // The request takes a list of bookmarks; the inner braces make a list with this one entry.
    return Send(request::GS_USER_BOOKMARK_UPDATE_REQ{
        .BookmarkInfos = {{.GameObjID = id, .Kind = kind, .Name = name, .PosX = posX, .PosY = posY}}});
}
bool SendHandle::SendGS_USER_BOOKMARK_DELETE_REQ(const ObjID& id) {
    // Here, too, the field is a list, filled with a single id.
    return Send(request::GS_USER_BOOKMARK_DELETE_REQ{.BookmarkGameObjIDs = {id}});
}
bool SendHandle::SendGS_USER_ENVIRONMENT_UPDATE_REQ(const std::vector<std::int32_t>& activePushList) {
    // The list of active pushes sits inside a struct of its own, which is why the initializers are
    // nested.
    return Send(request::GS_USER_ENVIRONMENT_UPDATE_REQ{
        .ActivePushOption = request::INFO_PUSHOPTION{.ActivePushOption = activePushList}});
}
bool SendHandle::SendGS_USER_OPINION_REQ(std::string_view title, std::string_view content) {
    return Send(request::GS_USER_OPINION_REQ{.Title = title, .Content = content});
}
bool SendHandle::SendGS_USER_DAILYASSET_REFRESH_REQ(EnumResourcePoint kind) {
    return Send(request::GS_USER_DAILYASSET_REFRESH_REQ{.Kind = static_cast<std::int64_t>(kind)});
}
bool SendHandle::SendGS_USER_PRESENTCONDITION_STATE_UPDATE_REQ(std::int32_t state) {
    // Compares with the state in the player's base data, so asking for the current state returns
    // false without a request. This function doesn't change that data itself, so a repeated call
    // is held back only once the new state has been stored there.
    return state != User::UserBaseData().PresentConditionState &&
           Send(request::GS_USER_PRESENTCONDITION_STATE_UPDATE_REQ{.State = state});
}
bool SendHandle::SendGS_USER_PURCHASE_EVENT_REWARD_REQ(std::int32_t packageKind, std::int32_t rewardKind,
                                                       std::int32_t goalValue, std::uint8_t finalFlag,
                                                       std::int32_t eventType, std::int32_t index,
                                                       PurchaseEventType shopType) {
    // The values pass through unchecked; only the shop type is converted, from its enum to a
    // 32-bit number.
    return Send(request::GS_USER_PURCHASE_EVENT_REWARD_REQ{.PackageKind = packageKind,
                                                           .RewardKind = rewardKind,
                                                           .GoalValue = goalValue,
                                                           .FinalFlag = finalFlag,
                                                           .EventType = eventType,
                                                           .Index = index,
                                                           .ShopType = static_cast<std::int32_t>(shopType)});
}
bool SendHandle::SendGS_BUFF_LIST_BY_CLIENT_REQ(std::span<const std::int64_t> buffKinds) {
    // The request has its own list, so the span's values are copied into it.
    return !buffKinds.empty() &&
           Send(request::GS_BUFF_LIST_BY_CLIENT_REQ{.BuffKIND = {buffKinds.begin(), buffKinds.end()}});
}
bool SendHandle::SendGS_USER_LANGUAGE_UPDATE_REQ(eLANGUAGE_CODE language) {
    return Send(request::GS_USER_LANGUAGE_UPDATE_REQ{.Language = static_cast<std::int32_t>(language)});
}
bool SendHandle::SendGS_USER_PACKAGE_LOCALIZATION_REQ() {
    return Send(request::GS_USER_PACKAGE_LOCALIZATION_REQ{});
}
bool SendHandle::SendGS_USER_CONFIRM_RECOMMEND_GUILD_REQ() {
    return Send(request::GS_USER_CONFIRM_RECOMMEND_GUILD_REQ{});
}
bool SendHandle::SendGS_TRANS_SERVER_DIRECT_REQ(std::int32_t serverID) {
    return Send(request::GS_TRANS_SERVER_DIRECT_REQ{.TargerServID = serverID});
}
bool SendHandle::SendGS_TRANS_SERVER_VERIFY_REQ(std::int32_t serverID) {
    return Send(request::GS_TRANS_SERVER_VERIFY_REQ{.TargerServID = serverID});
}
bool SendHandle::SendGS_USE_SHIELD_AFTER_PAROLE_REQ(std::int64_t shieldItemKind) {
    return Send(request::GS_USE_SHIELD_AFTER_PAROLE_REQ{.KIND = shieldItemKind});
}
bool SendHandle::SendGS_VIP_DAILY_REWARD_REQ() {
    return Send(request::GS_VIP_DAILY_REWARD_REQ{});
}

}  // namespace game
