/*
 * Fills the request structs for guilds, their alliances and the world war alliances, and gives
 * each to Send, whose bool is returned as it is. Arguments are mapped to named fields, with casts
 * where the request wants another type, and nothing is remembered between calls. Three requests
 * can be refused before sending: the guild log once enough entries have arrived, and the two help
 * requests when their list is empty. The two ways of supporting members with assets share one
 * request type and are told apart by its SupportType.
 */
#include "requests/Guild.h"

#include "core/Enums.h"
#include "data/tables/COMMON_GUILD_LOG_INFO.h"
#include "net/NetGame.h"
#include "net/request/GS_ALLIANCE.h"
#include "net/request/GS_GUILD.h"
#include "net/request/GS_WORLDWAR.h"

namespace game {

// `guildID` is the guild that receives the application, not the player's own, which isn't sent.
bool SendHandle::SendGS_ALLIANCE_APPLY_SEND_TO_PARENT_REQ(const ObjID& guildID) {
    return Send(request::GS_ALLIANCE_APPLY_SEND_TO_PARENT_REQ{.RecvGuildID = guildID});
}
// Fills the same field as the application to a parent. The direction lies in the request type
// alone, so picking the wrong function changes the meaning without an error.
bool SendHandle::SendGS_ALLIANCE_APPLY_SEND_TO_CHILD_REQ(const ObjID& guildID) {
    return Send(request::GS_ALLIANCE_APPLY_SEND_TO_CHILD_REQ{.RecvGuildID = guildID});
}
// Sender first, receiver second. Both are ObjIDs, so a swapped pair compiles and names the wrong
// side.
bool SendHandle::SendGS_ALLIANCE_APPLY_ASSIGN_REQ(const ObjID& sendID, const ObjID& recvID) {
    return Send(request::GS_ALLIANCE_APPLY_ASSIGN_REQ{.SendID = sendID, .RecvID = recvID});
}
// Identifies the application by the same pair, in the same order, as the assign request.
bool SendHandle::SendGS_ALLIANCE_REFUSE_APPLY_REQ(const ObjID& sendID, const ObjID& recvID) {
    return Send(request::GS_ALLIANCE_REFUSE_APPLY_REQ{.SendID = sendID, .RecvID = recvID});
}
bool SendHandle::SendGS_ALLIANCE_INFO_REFRESH_REQ() {
    return Send(request::GS_ALLIANCE_INFO_REFRESH_REQ{});
}
// Needs no id, while the kick request has to name the guild that is to go.
bool SendHandle::SendGS_ALLIANCE_QUIT_REQ() {
    return Send(request::GS_ALLIANCE_QUIT_REQ{});
}
bool SendHandle::SendGS_ALLIANCE_KICK_REQ(const ObjID& targetGuildID) {
    return Send(request::GS_ALLIANCE_KICK_REQ{.kickGuildID = targetGuildID});
}
// Both numbers are passed on as the caller has them; no unit or range is enforced for
// `refreshTime` here.
bool SendHandle::SendGS_ALLIANCE_LIST_REQ(std::int32_t currentLayerIndex, std::int64_t refreshTime) {
    return Send(request::GS_ALLIANCE_LIST_REQ{.CurLayerIndex = currentLayerIndex, .RefreshTime = refreshTime});
}
// The word and the two ids go out together, and no rule about which of them counts is applied
// here. The ids are plain 64-bit numbers, not ObjIDs as in the other alliance requests.
bool SendHandle::SendGS_ALLIANCE_SEARCH_REQ(std::string_view name, std::int64_t allianceID, std::int64_t guildID) {
    return Send(request::GS_ALLIANCE_SEARCH_REQ{.SearchWord = name, .AllianceID = allianceID, .GuildID = guildID});
}
// World war alliances have request types of their own. The arguments equal those of the ordinary
// application, so take care to call the right family.
bool SendHandle::SendGS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_PARENT_REQ(const ObjID& guildID) {
    return Send(request::GS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_PARENT_REQ{.RecvGuildID = guildID});
}
bool SendHandle::SendGS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_CHILD_REQ(const ObjID& guildID) {
    return Send(request::GS_WORLDWAR_ALLIANCE_APPLY_SEND_TO_CHILD_REQ{.RecvGuildID = guildID});
}
// Keeps the order of sender and receiver used by the ordinary assign request.
bool SendHandle::SendGS_WORLDWAR_ALLIANCE_APPLY_ASSIGN_REQ(const ObjID& sendID, const ObjID& recvID) {
    return Send(request::GS_WORLDWAR_ALLIANCE_APPLY_ASSIGN_REQ{.SendID = sendID, .RecvID = recvID});
}
// The short name is the first argument but goes out as NickName, while `guildName` becomes Name. A
// call with ("ABC", "Alpha Base Club") sends Name "Alpha Base Club" and NickName "ABC". Both are
// string views, so the compiler doesn't notice a swap.
bool SendHandle::SendGS_GUILD_CREATE_REQ(std::string_view shortGuildName, std::string_view guildName,
                                         std::string_view introduce, std::int32_t symbol, std::int32_t background,
                                         std::int32_t language, std::int32_t nationality) {
    return Send(request::GS_GUILD_CREATE_REQ{.Name = guildName,
                                             .NickName = shortGuildName,
                                             .Description = introduce,
                                             .Symbol = symbol,
                                             .Background = background,
                                             .Language = language,
                                             .Nationality = nationality});
}
bool SendHandle::SendGS_GUILD_LIST_REQ(std::int32_t page, std::int32_t count, bool guildFlag) {
    // The request holds the flag as a byte, so false goes out as 0 and true as 1.
    return Send(request::GS_GUILD_LIST_REQ{
        .Page = page, .Count = count, .CheckCondition = static_cast<std::uint8_t>(guildFlag)});
}
// Searches by text alone, without the page, count and condition of the list request.
bool SendHandle::SendGS_GUILD_LIST_SEARCH_REQ(std::string_view name) {
    return Send(request::GS_GUILD_LIST_SEARCH_REQ{.SearchWord = name});
}
bool SendHandle::SendGS_GUILD_BASE_INFO_REQ(const ObjID& guildID) {
    return Send(request::GS_GUILD_BASE_INFO_REQ{.GuildID = guildID});
}
// Takes the same id as the base info request; the request type decides which information is asked
// for.
bool SendHandle::SendGS_GUILD_INFO_REQ(const ObjID& guildID) {
    return Send(request::GS_GUILD_INFO_REQ{.GuildID = guildID});
}
// Gives the number of entries after which a kind of log is complete. SendGS_GUILD_LOG_REQ uses it
// to stop asking. A new log type that needs a limit must get a case here.
static int MostLogs(EnumGuildLogType type) {
    using Table = COMMON_GUILD_LOG_INFO;
    switch (type) {
        case EnumGuildLogType::NORMAL:
            return Table::GUILD_LOG_NORMAL_COUNT_MAX;
        case EnumGuildLogType::FESTIVAL:
            return Table::GUILD_LOG_FESTIVAL_COUNT_MAX;
        case EnumGuildLogType::INVADER_DEFENSE:
            return Table::GUILD_LOG_INVADER_DEFENSE_COUNT_MAX;
        case EnumGuildLogType::SIEGEWAR_RESERVATION:
            return Table::GUILD_LOG_SIEGEWAR_RESERVATION_COUNT_MAX;
        default:
            // Other types have no limit of their own. As `count` is a 32-bit number, it would have
            // to reach INT32_MAX itself before the request is refused.
            return INT32_MAX;
    }
}
bool SendHandle::SendGS_GUILD_LOG_REQ(const ObjID& guildID, EnumGuildLogType type, std::int32_t count,
                                      std::int64_t lastTime) {
    // `count` is how many entries have come so far. If the limit were 100, a count of 99 would
    // still send and 100 would return false, so a list that asks for more as it scrolls stops by
    // itself.
    if (count >= MostLogs(type)) return false;
    // SendedCount and LastSendDate say where the last batch ended, so the caller must update both
    // before asking again.
    return Send(request::GS_GUILD_LOG_REQ{.GuildID = guildID,
                                          .LogType = static_cast<std::int32_t>(type),
                                          .SendedCount = count,
                                          .LastSendDate = lastTime});
}
// The message is a view and has to outlive the call. An empty one isn't refused here.
bool SendHandle::SendGS_GUILD_APPLY_REQ(const ObjID& guildID, std::string_view msg) {
    return Send(request::GS_GUILD_APPLY_REQ{.GuildID = guildID, .Message = msg});
}
bool SendHandle::SendGS_GUILD_JOIN_REQ(const ObjID& guildID) {
    return Send(request::GS_GUILD_JOIN_REQ{.GuildID = guildID});
}
// Separate from the plain join, although both carry just the guild's id, so the caller must know
// whether an invitation exists.
bool SendHandle::SendGS_GUILD_JOIN_BY_INVITE_REQ(const ObjID& guildID) {
    return Send(request::GS_GUILD_JOIN_BY_INVITE_REQ{.GuildID = guildID});
}
bool SendHandle::SendGS_GUILD_MEMBER_REQ(const ObjID& guildID) {
    return Send(request::GS_GUILD_MEMBER_REQ{.GuildID = guildID});
}
bool SendHandle::SendGS_GUILD_QUIT_REQ() {
    return Send(request::GS_GUILD_QUIT_REQ{});
}
bool SendHandle::SendGS_GUILD_DISMISS_REQ() {
    return Send(request::GS_GUILD_DISMISS_REQ{});
}
// Both flags become 32-bit numbers, 0 or 1. They are adjacent bools, so check their order at the
// call: mail first, main notice second.
bool SendHandle::SendGS_GUILD_NOTICE_CREATE_REQ(std::string_view notice, bool sendWholeMail, bool setMainNotice) {
    return Send(request::GS_GUILD_NOTICE_CREATE_REQ{.Notice = notice,
                                                    .SendMail = static_cast<std::int32_t>(sendWholeMail),
                                                    .SetMain = static_cast<std::int32_t>(setMainNotice)});
}
bool SendHandle::SendGS_GUILD_NOTICE_INFO_REQ() {
    return Send(request::GS_GUILD_NOTICE_INFO_REQ{});
}
bool SendHandle::SendGS_GUILD_NOTICE_REMOVE_REQ(const ObjID& id) {
    return Send(request::GS_GUILD_NOTICE_REMOVE_REQ{.NoticeID = id});
}
// Refers to a notice that exists already, whereas the create request can make a new notice the
// main one in the same step.
bool SendHandle::SendGS_GUILD_NOTICE_SET_MAIN_REQ(const ObjID& id) {
    return Send(request::GS_GUILD_NOTICE_SET_MAIN_REQ{.NoticeID = id});
}
bool SendHandle::SendGS_GUILD_MEMBER_ATTENDANCE_REQ(std::int32_t request) {
    // The parameter has the same name as the namespace. This compiles because a name before :: is
    // looked up among namespaces and types, so the variable is skipped.
    return Send(request::GS_GUILD_MEMBER_ATTENDANCE_REQ{.Request = request});
}
bool SendHandle::SendGS_GUILD_REFRESH_TIME_ATTEND_REQ() {
    return Send(request::GS_GUILD_REFRESH_TIME_ATTEND_REQ{});
}
bool SendHandle::SendGS_GUILD_MAIL_SEND_REQ(std::string_view contents) {
    return Send(request::GS_GUILD_MAIL_SEND_REQ{.Message = contents});
}
bool SendHandle::SendGS_GUILD_RECOMMEND_USER_REQ() {
    return Send(request::GS_GUILD_RECOMMEND_USER_REQ{});
}
bool SendHandle::SendGS_GUILD_INVITE_SEND_REQ(const ObjID& userID) {
    return Send(request::GS_GUILD_INVITE_SEND_REQ{.InviteUserID = userID});
}
// Takes the user's id as a plain 64-bit number, while the refusal below takes an ObjID. A caller
// that handles both answers needs both forms.
bool SendHandle::SendGS_GUILD_ACCEPT_MEMBER_REQ(std::int64_t userID) {
    return Send(request::GS_GUILD_ACCEPT_MEMBER_REQ{.UserID = userID});
}
// The applicant's id goes into RefuseUserID, not UserID as when a member is accepted.
bool SendHandle::SendGS_GUILD_REFUSE_APPLY_REQ(const ObjID& userID) {
    return Send(request::GS_GUILD_REFUSE_APPLY_REQ{.RefuseUserID = userID});
}
bool SendHandle::SendGS_GUILD_APPLY_INFO_BY_USER_REQ(const ObjID& userID) {
    return Send(request::GS_GUILD_APPLY_INFO_BY_USER_REQ{.UserID = userID});
}
bool SendHandle::SendGS_GUILD_CHANGE_NAME_REQ(std::string_view name) {
    return Send(request::GS_GUILD_CHANGE_NAME_REQ{.Name = name});
}
bool SendHandle::SendGS_GUILD_CHANGE_NICKNAME_REQ(std::string_view nickName) {
    return Send(request::GS_GUILD_CHANGE_NICKNAME_REQ{.NickName = nickName});
}
bool SendHandle::SendGS_GUILD_CHANGE_DESC_REQ(std::string_view desc) {
    return Send(request::GS_GUILD_CHANGE_DESC_REQ{.Desc = desc});
}
// Wants the enum and casts it for the request, unlike SendGS_GUILD_CHANGE_RANK_REQ, which takes
// the rank as a number.
bool SendHandle::SendGS_GUILD_CHANGE_RANKNAME_REQ(EnumGuildMemberRank rank, std::string_view name) {
    return Send(request::GS_GUILD_CHANGE_RANKNAME_REQ{.Rank = static_cast<std::int32_t>(rank), .Name = name});
}
// `battlePower` comes before `castleLevel` in the call but after it in the request. The field
// names keep each value in its place. As both are integers, a swap at the call would not be
// caught.
bool SendHandle::SendGS_GUILD_CHANGE_JOIN_OPTION_REQ(std::int32_t joinType, std::int64_t battlePower,
                                                     std::int32_t castleLevel) {
    return Send(request::GS_GUILD_CHANGE_JOIN_OPTION_REQ{
        .JoinType = joinType, .CastleLevel = castleLevel, .BattlePower = battlePower});
}
bool SendHandle::SendGS_GUILD_CHANGE_LANGUAGE_REQ(std::int32_t language) {
    return Send(request::GS_GUILD_CHANGE_LANGUAGE_REQ{.Language = language});
}
bool SendHandle::SendGS_GUILD_CHANGE_NATIONALITY_REQ(std::int32_t nationality) {
    return Send(request::GS_GUILD_CHANGE_NATIONALITY_REQ{.Nationality = nationality});
}
// Symbol, background and colour are sent together, so a caller that changes one must pass the
// current values of the other two.
bool SendHandle::SendGS_GUILD_CHANGE_MARK_REQ(std::int32_t markSymbol, std::int32_t markBackground,
                                              std::int32_t symbolColor) {
    return Send(request::GS_GUILD_CHANGE_MARK_REQ{
        .Mark = markSymbol, .MarkBackground = markBackground, .SymbolColor = symbolColor});
}
bool SendHandle::SendGS_GUILD_KICK_MEMBER_REQ(const ObjID& userID) {
    return Send(request::GS_GUILD_KICK_MEMBER_REQ{.UserID = userID});
}
// `rank` is a bare number with no range check here; convert from EnumGuildMemberRank before
// calling.
bool SendHandle::SendGS_GUILD_CHANGE_RANK_REQ(const ObjID& userID, std::int32_t rank) {
    return Send(request::GS_GUILD_CHANGE_RANK_REQ{.UserID = userID, .Rank = rank});
}
// The id names the new master. The present one isn't sent.
bool SendHandle::SendGS_GUILD_CHANGE_MASTER_REQ(const ObjID& userID) {
    return Send(request::GS_GUILD_CHANGE_MASTER_REQ{.NewMasterUserID = userID});
}
bool SendHandle::SendGS_GUILD_HELP_MEMBER_REQUEST_REQ(const std::vector<std::int64_t>& taskUIDs) {
    // With an empty list, && stops before the request is built, so the result is false and nothing
    // goes out. The help request below has the same guard.
    return !taskUIDs.empty() && Send(request::GS_GUILD_HELP_MEMBER_REQUEST_REQ{.TaskUIDs = taskUIDs});
}
bool SendHandle::SendGS_GUILD_HELP_MEMBER_REQ(const std::vector<std::int64_t>& taskUIDs) {
    return !taskUIDs.empty() && Send(request::GS_GUILD_HELP_MEMBER_REQ{.TaskUIDs = taskUIDs});
}
// The user and the role are both unsigned 64-bit numbers, so their order at the call is up to the
// caller: user first, role second.
bool SendHandle::SendGS_GUILD_ROLE_ASSIGN_REQ(std::uint64_t targetUserID, std::uint64_t roleKind) {
    return Send(request::GS_GUILD_ROLE_ASSIGN_REQ{.AssignUID = targetUserID, .AssignKIND = roleKind});
}
// Names the role without its holder, so one kind of role is enough to find whom to discharge.
bool SendHandle::SendGS_GUILD_ROLE_DISCHARGE_REQ(std::uint64_t roleKind) {
    return Send(request::GS_GUILD_ROLE_DISCHARGE_REQ{.AssignKIND = roleKind});
}
// Fills the same fields as the assignment, with `targetUserID` as the user the role goes to.
bool SendHandle::SendGS_GUILD_ROLE_CHANGE_REQ(std::uint64_t targetUserID, std::uint64_t roleKind) {
    return Send(request::GS_GUILD_ROLE_CHANGE_REQ{.AssignUID = targetUserID, .AssignKIND = roleKind});
}
bool SendHandle::SendGS_GUILD_OLD_GIFT_REQ(const ObjID& guildID) {
    return Send(request::GS_GUILD_OLD_GIFT_REQ{.GuildID = guildID});
}
bool SendHandle::SendGS_GUILD_REFRESH_TIME_DONATION_BONUS_REQ() {
    return Send(request::GS_GUILD_REFRESH_TIME_DONATION_BONUS_REQ{});
}
// Works on one building, so it needs an id, in contrast to the other refresh requests, which take
// none.
bool SendHandle::SendGS_GUILD_REFRESH_TIME_MARKET_REQ(const ObjID& id) {
    return Send(request::GS_GUILD_REFRESH_TIME_MARKET_REQ{.BuildingID = id});
}
bool SendHandle::SendGS_GUILD_RESEARCH_OPEN_REQ(std::int32_t type, std::int64_t kind, std::int64_t level) {
    return Send(request::GS_GUILD_RESEARCH_OPEN_REQ{.Type = type, .Kind = kind, .LV = level});
}
// Pays with an asset, given by its kind and an amount. The version for gold below takes a number
// of contributions instead, not a sum of gold.
bool SendHandle::SendGS_GUILD_RESEARCH_CONTRIBUTE_REQ(std::int32_t type, std::int64_t kind, std::int64_t assetKind,
                                                      std::int64_t amount) {
    return Send(request::GS_GUILD_RESEARCH_CONTRIBUTE_REQ{
        .Type = type, .Kind = kind, .AssetKind = assetKind, .AssetAmount = amount});
}
bool SendHandle::SendGS_GUILD_RESEARCH_CONTRIBUTE_GOLD_REQ(std::int32_t type, std::int64_t kind,
                                                           std::int32_t contributeCount) {
    return Send(
        request::GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_REQ{.Type = type, .Kind = kind, .ContributeCount = contributeCount});
}
// The asset's kind goes out as Kind here, while the research request calls that field AssetKind
// and uses Kind for the research.
bool SendHandle::SendGS_GUILD_BUILDING_CONTRIBUTE_REQ(const ObjID& id, std::int64_t assetKind, std::int64_t amount) {
    return Send(request::GS_GUILD_BUILDING_CONTRIBUTE_REQ{.BuildingID = id, .Kind = assetKind, .Amount = amount});
}
// `contributeCount` is how many times to contribute; the price in gold isn't part of the request.
bool SendHandle::SendGS_GUILD_BUILDING_CONTRIBUTE_GOLD_REQ(const ObjID& id, std::int32_t contributeCount) {
    return Send(request::GS_GUILD_BUILDING_CONTRIBUTE_GOLD_REQ{.BuildingID = id, .ContributeCount = contributeCount});
}
bool SendHandle::SendGS_GUILD_BUILDING_CONSTRUCT_REQ(std::uint64_t buildKind, std::int32_t x, std::int32_t y) {
    // The request wants a signed kind, hence the cast. Values up to INT64_MAX keep their number.
    return Send(
        request::GS_GUILD_BUILDING_CONSTRUCT_REQ{.Kind = static_cast<std::int64_t>(buildKind), .PosX = x, .PosY = y});
}
// Removing and cancelling take the same id in the same field, so the request type alone separates
// them.
bool SendHandle::SendGS_GUILD_BUILDING_REMOVE_REQ(const ObjID& id) {
    return Send(request::GS_GUILD_BUILDING_REMOVE_REQ{.GameObjID = id});
}
bool SendHandle::SendGS_GUILD_BUILDING_CANCEL_REQ(const ObjID& id) {
    return Send(request::GS_GUILD_BUILDING_CANCEL_REQ{.GameObjID = id});
}
// Takes the existing building's id together with a position, where the first construction takes a
// kind because no id exists yet.
bool SendHandle::SendGS_GUILD_BUILDING_REBUILD_REQ(const ObjID& id, std::int32_t x, std::int32_t y) {
    return Send(request::GS_GUILD_BUILDING_REBUILD_REQ{.GameObjID = id, .PosX = x, .PosY = y});
}
bool SendHandle::SendGS_GUILD_BUILDING_UPGRADE_REQ(const ObjID& id) {
    return Send(request::GS_GUILD_BUILDING_UPGRADE_REQ{.GameObjID = id});
}
bool SendHandle::SendGS_GUILD_ABANDON_CITY_REQ(const ObjID& cityID) {
    return Send(request::GS_GUILD_ABANDON_CITY_REQ{.GameObjID = cityID});
}
// GiftID holds the whole list in spite of its singular name, so several gifts can be claimed at
// once. An empty list is passed on too.
bool SendHandle::SendGS_GUILD_GIFT_REWARD_REQ(std::int32_t type, const std::vector<ObjID>& list) {
    return Send(request::GS_GUILD_GIFT_REWARD_REQ{.Type = type, .GiftID = list});
}
// Names a tab and no single gifts, so the choice of what is deleted isn't made here. The cast
// widens the number and can't lose anything.
bool SendHandle::SendGS_GUILD_GIFT_DELETE_REQ(std::int32_t tabNum) {
    return Send(request::GS_GUILD_GIFT_DELETE_REQ{.Tab = static_cast<std::int64_t>(tabNum)});
}
bool SendHandle::SendGS_GUILD_GIFTBOX_REWARD_REQ() {
    return Send(request::GS_GUILD_GIFTBOX_REWARD_REQ{});
}
bool SendHandle::SendGS_GUILD_MINE_HARVEST_REQ(const ObjID& id) {
    return Send(request::GS_GUILD_MINE_HARVEST_REQ{.MineID = id});
}
bool SendHandle::SendGS_GUILD_MEMBER_DEPOT_INFO_REQ() {
    return Send(request::GS_GUILD_MEMBER_DEPOT_INFO_REQ{});
}
bool SendHandle::SendGS_GUILD_REFRESH_TIME_SUPPORT_ASSET_REQ() {
    return Send(request::GS_GUILD_REFRESH_TIME_SUPPORT_ASSET_REQ{});
}
// The caller chooses the receiver, which is what sets this apart from the random version below.
// `assets` takes the same form in both.
bool SendHandle::SendGS_GUILD_SUPPORT_ASSET_PERSONAL_REQ(const std::vector<std::int64_t>& receivers,
                                                         const std::vector<ObjID>& assets) {
    return Send(request::GS_GUILD_SUPPORT_ASSET_REQ{.SupportType = EnumGuildSupportAssetType::Support_Personal,
                                                    .ReceiverCount = 1,
                                                    .SupportAsset = assets,
                                                    .ReceiverID = receivers});
}
// Gives a number of receivers and leaves ReceiverID unset, since the sender doesn't choose them in
// this mode.
bool SendHandle::SendGS_GUILD_SUPPORT_ASSET_RANDOM_REQ(std::int64_t receiverCount, const std::vector<ObjID>& assets) {
    return Send(request::GS_GUILD_SUPPORT_ASSET_REQ{.SupportType = EnumGuildSupportAssetType::Support_Random,
                                                    .ReceiverCount = receiverCount,
                                                    .SupportAsset = assets});
}
// SupportAsset holds a single id in this request, but a list of assets in the two above.
bool SendHandle::SendGS_GUILD_SUPPORT_ASSET_ASSIGN_REQ(const ObjID& supportID) {
    return Send(request::GS_GUILD_SUPPORT_ASSET_ASSIGN_REQ{.SupportAsset = supportID});
}
bool SendHandle::SendGS_GUILD_USE_BULLET_POINT_REQ(std::int64_t bulletPoint) {
    return Send(request::GS_GUILD_USE_BULLET_POINT_REQ{.BulletPoint = bulletPoint});
}
// Sends the slot and the flag together. `isAcceptAbandon` has no default, so the caller must
// decide on it each time.
bool SendHandle::SendGS_GUILD_FESTIVAL_MISSION_SELECT_REQ(std::int16_t slotNumber, bool isAcceptAbandon) {
    return Send(
        request::GS_GUILD_FESTIVAL_MISSION_SELECT_REQ{.SlotNumber = slotNumber, .IsAcceptAbandon = isAcceptAbandon});
}
// Missions are addressed by slot and not by kind, so the slot number must still match the mission
// on show when this is called.
bool SendHandle::SendGS_GUILD_FESTIVAL_MISSION_ABANDON_REQ(std::int16_t slotNumber) {
    return Send(request::GS_GUILD_FESTIVAL_MISSION_ABANDON_REQ{.SlotNumber = slotNumber});
}
bool SendHandle::SendGS_GUILD_FESTIVAL_MISSION_REMOVE_REQ(std::int16_t slotNumber) {
    return Send(request::GS_GUILD_FESTIVAL_MISSION_REMOVE_REQ{.SlotNumber = slotNumber});
}
bool SendHandle::SendGS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_REQ() {
    return Send(request::GS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_REQ{});
}
// `selectIndex` is sent for a single rank. The request for all rewards below has no such choice.
bool SendHandle::SendGS_GUILD_FESTIVAL_RANK_REWARD_REQ(std::int32_t rank, std::int32_t selectIndex) {
    return Send(request::GS_GUILD_FESTIVAL_RANK_REWARD_REQ{.Rank = rank, .SelectIndex = selectIndex});
}
bool SendHandle::SendGS_GUILD_FESTIVAL_RANK_REWARD_ALL_REQ(std::int32_t rank) {
    return Send(request::GS_GUILD_FESTIVAL_RANK_REWARD_ALL_REQ{.Rank = rank});
}
// Identified by the reward's kind, not by a rank or a number of points.
bool SendHandle::SendGS_GUILD_FESTIVAL_USER_POINT_REWARD_REQ(std::int64_t rewardKIND) {
    return Send(request::GS_GUILD_FESTIVAL_USER_POINT_REWARD_REQ{.KIND = rewardKIND});
}
bool SendHandle::SendGS_GUILD_FIND_FIELD_POS_REQ(std::int32_t type) {
    return Send(request::GS_GUILD_FIND_FIELD_POS_REQ{.Type = type});
}
bool SendHandle::SendGS_GUILD_REFRESH_JOIN_MOVE_REQ() {
    return Send(request::GS_GUILD_REFRESH_JOIN_MOVE_REQ{});
}
bool SendHandle::SendGS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_REQ() {
    return Send(request::GS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_REQ{});
}
// The enum goes into the request without a cast, so the field has the same type, unlike the log
// type above.
bool SendHandle::SendGS_GUILD_INVADER_EVENT_START_REQ(EnumGuildInvaderEventKind kind) {
    return Send(request::GS_GUILD_INVADER_EVENT_START_REQ{.EventKIND = kind});
}
bool SendHandle::SendGS_GUILD_INVADER_EVENT_REWARD_REQ(EnumGuildInvaderEventKind kind) {
    return Send(request::GS_GUILD_INVADER_EVENT_REWARD_REQ{.EventKIND = kind});
}
// A bookmark carries both a position and a target id, and both are sent as given. Nothing here
// derives one from the other.
bool SendHandle::SendGS_GUILD_BOOKMARK_CREATE_REQ(std::int32_t kind, std::string_view name, std::int32_t posX,
                                                  std::int32_t posY, const ObjID& targetObjID) {
    return Send(request::GS_GUILD_BOOKMARK_CREATE_REQ{
        .Kind = kind, .Name = name, .PosX = posX, .PosY = posY, .TargetObjID = targetObjID});
}
bool SendHandle::SendGS_GUILD_BOOKMARK_DELETE_REQ(const ObjID& id) {
    return Send(request::GS_GUILD_BOOKMARK_DELETE_REQ{.BookmarkID = id});
}
// Kind and target aren't among the arguments, so a change to either can't be made with this
// request. Name and position are sent together, so pass the old value of whichever stays the same.
bool SendHandle::SendGS_GUILD_BOOKMARK_MODIFY_REQ(const ObjID& id, std::string_view name, std::int32_t posX,
                                                  std::int32_t posY) {
    return Send(request::GS_GUILD_BOOKMARK_MODIFY_REQ{.BookmarkID = id, .Name = name, .PosX = posX, .PosY = posY});
}

}  // namespace game
