#include "requests/Player.h"

#include "core/Enums.h"
#include "net/NetGame.h"
#include "net/request/GS_ACCOUNT.h"
#include "net/request/GS_DEVELOP.h"
#include "net/request/GS_FIRST.h"
#include "net/request/GS_ROLE.h"
#include "net/request/GS_TRANS.h"
#include "net/request/GS_USE.h"
#include "net/request/GS_USER.h"
#include "net/request/GS_VIP.h"

namespace game {

bool SendHandle::SendGS_ACCOUNT_LINK_INFO_REQ(std::string_view accountID) {
    return Send(request::GS_ACCOUNT_LINK_INFO_REQ{.AccountID = accountID});
}
bool SendHandle::SendGS_FIRST_TIME_RECORD_ADD_REQ(std::int64_t contentID) {
    return Send(request::GS_FIRST_TIME_RECORD_ADD_REQ{.ContentID = contentID});
}
bool SendHandle::SendGS_DEVELOP_GM_BOT_SEQUENCE_SET_REQ(std::uint64_t userID, std::string_view properties) {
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
bool SendHandle::GS_USER_SECONDARY_LIST_REQ() {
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
