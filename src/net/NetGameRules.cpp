// Which requests are sent only once while they wait for their answers, and which ones a blocked account may send.
#include <algorithm>

#include "core/Enums.h"
#include "net/NetGame.h"
#include "platform/login/AccountManager.h"

namespace game {
using enum ePACKET_ID;

// Most of these cost the player something. While one waits, no other of its kind leaves, and a screen blocks his
// touches for ten seconds. If he then repeats the order, the screen comes back.
static constexpr ePACKET_ID kOnceBehindScreen[] = {
    GS_LOGIN_REQ,
    GS_LOGIN_RELOGIN_REQ,
    GS_LOGOUT_REQ,
    GS_LOGIN_CREATE_REQ,
    GS_BUILDING_GUILD_MARKET_PURCHASE_REQ,
    GS_BUILDING_MARKET_PURCHASE_REQ,
    GS_TIMEDTASK_ACCELERATION_REQ,
    GS_TIMEDTASK_FINISH_REQ,
    GS_TIMEDTASK_FINISH_HERO_HEAL_REQ,
    GS_USER_NAME_UPDATE_REQ,
    GS_USER_IMAGE_UPDATE_REQ,
    GS_USER_SECONDARY_LIST_REQ,
    GS_USER_SECONDARY_CREATE_REQ,
    GS_USER_SECONDARY_LOGIN_REQ,
    GS_USER_LANGUAGE_UPDATE_REQ,
    GS_USER_DELETE_DEL_REQ,
    GS_USER_PURCHASE_EVENT_REWARD_REQ,
    GS_FORGOTTENLAB_BATTLE_START_REQ,
    GS_EXPLORE_BATTLE_CONTINUE_REQ,      // the player could pay for another battle, though one has begun
    GS_FIELD_SEARCH_REQ,                 // it may take the last free one, so that the next costs gold
    GS_FIELD_TASK_CANCEL_REQ,            // it may use up the item that calls marches back
    GS_COMMANDER_PRESET_INITIALIZE_REQ,  // it may use up the item that resets tactics
    GS_HERO_GROWUP_REQ,
    GS_SQUAD_AUTO_REQ,
    GS_TRANS_SERVER_DIRECT_REQ,
    GS_TRANS_SERVER_VERIFY_REQ,
    GS_SERVER_INVASION_MOVE_REQ,
    GS_GUILD_CREATE_REQ,
    GS_GUILD_BASE_INFO_REQ,
    GS_GUILD_JOIN_REQ,
    GS_GUILD_JOIN_BY_INVITE_REQ,
    GS_GUILD_QUIT_REQ,
    GS_GUILD_DISMISS_REQ,
    GS_GUILD_NOTICE_REMOVE_REQ,
    GS_GUILD_RESEARCH_CONTRIBUTE_REQ,
    GS_GUILD_RESEARCH_CONTRIBUTE_GOLD_REQ,
    GS_GUILD_BUILDING_CONTRIBUTE_REQ,
    GS_GUILD_BUILDING_CONTRIBUTE_GOLD_REQ,
    GS_GUILD_MEMBER_DEPOT_INFO_REQ,
    GS_GUILD_SUPPORT_ASSET_REQ,
    GS_GUILD_USE_BULLET_POINT_REQ,
    GS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_REQ,
    GS_GUILD_MEMBER_ATTENDANCE_REQ,
    GS_GUILD_CHANGE_NAME_REQ,
    GS_GUILD_CHANGE_NICKNAME_REQ,
    GS_PRODUCT_PURCHASE_REQ,
    GS_HERO_PIECE_PURCHASE_REQ,
    GS_ROULETTE_PURCHASE_REQ,
    GS_GACHA_TICKET_PURCHASE_REQ,
    GS_ACCOUNT_CREATE_REQ,
    GS_ACCOUNT_TRANSLATE_REQ,
    GS_ACCOUNT_LEAVE_REQ,
    GS_ACCOUNT_LINK_INFO_REQ,
    GS_TUTORIAL_START_REQ,
    GS_TUTORIAL_UPDATE_REQ,
    GS_COMMANDER_USE_CUSTOM_PORTRAIT_REQ,
    GS_CRAFT_ITEM_REQ,
    GS_COMMANDER_INVEN_EQUIP_REQ,
    GS_COMMANDER_EQUIP_UPGRADE_REQ,
    GS_INVEN_SELL_EQUIP_REQ,
    GS_MAIL_LOCK_STATE_UPSERT_REQ,
    GS_UNIT_SOCKET_CHANGE_REQ,
};
// These cost the player something, too, or bring something only once. But the player can go on meanwhile, and order the
// same for something else. So equal orders must have equal bytes: no field may hold a time, or a number that grows with
// each order.
static constexpr ePACKET_ID kOnceEach[] = {
    GS_INVEN_USE_RESOURCE_REQ,
    GS_INVEN_USE_BUFF_REQ,
    GS_INVEN_USE_STATICBUFF_REQ,
    GS_INVEN_USE_TICKET_REQ,
    GS_INVEN_USE_NORMAL_REQ,
    GS_INVEN_USE_PACKAGE_REQ,
    GS_INVEN_USE_SHIELD_REQ,
    GS_USE_SHIELD_AFTER_PAROLE_REQ,
    GS_INVEN_USE_UNIT_REQ,
    GS_INVEN_REFRESH_LIMITTIME_ITEM_REQ,
    GS_INVEN_SNIPER_USE_ITEM_REQ,
    GS_INVEN_USE_HEROLEVELUP_REQ,
    GS_INVEN_USE_SELECTITEM_REQ,
    GS_INVEN_USE_CUSTOMIZING_REQ,
    GS_MAIL_RECEIVE_REWARD_REQ,
    GS_GACHA_PLAY_REQ,
    GS_BUILDING_CONSTRUCT_REQ,
    GS_BUILDING_UNLOCK_REQ,
    GS_BUILDING_ASSIGN_REQ,
    GS_BUILDING_SUPPLY_REWARD_REQ,
    GS_BUILDING_CASTLE_REPAIR_REQ,
    GS_BUILDING_LEARN_REQ,
    GS_BUILDING_PRODUCT_REQ,
    GS_BUILDING_PRODUCT_CANCEL_REQ,
    GS_BUILDING_ADVANCE_REQ,
    GS_BUILDING_FIRE_REQ,
    GS_BUILDING_UPGRADE_REQ,
    GS_BUILDING_REWARD_REQ,
    GS_BUILDING_TREASURE_BUFF_USE_REQ,
    GS_BUILDING_PRODUCT_ASSIGN_REQ,
    GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_REQ,
    GS_UNIT_STAT_ENHANCE_REQ,
    GS_HERO_UPGRADE_REQ,
    GS_HERO_SKILL_ENHANCE_REQ,
    GS_HERO_SKILL_RANDOM_REQ,
    GS_CRAFT_EQUIP_UPGRADE_REQ,
    GS_COMMANDER_EQUIP_AWAKEN_REQ,
    GS_COMMANDER_CHARGE_POINT_REQ,
    GS_SUPPRESSION_SWEEP_REQ,
    GS_EXCHANGE_REQ,
    GS_INVEN_USE_SEASON_PASS_REQ,
    GS_PASS_EXP_PURCHASE_REQ,
    GS_SEASON_PASS_TIER_PURCHASE_REQ,
    GS_BUILDING_MARKET_REFRESH_REQ,
    GS_BUILDING_GUILD_MARKET_REFRESH_REQ,
    GS_GLOBALPVP_MARKET_REFRESH_REQ,
    GS_GLOBALPVP_MARKET_PURCHASE_REQ,
    GS_GLOBALPVP_MATCH_REFRESH_REQ,
    GS_UNIT_MISSION_REFRESH_REQ,
    GS_BATTLE_ENTER_REQ,
    GS_FIELD_TASK_CREATE_REQ,
    GS_FIELD_TASK_ISLE_MOVE_REQ,
    GS_FIELD_TASK_ACCELERATION_REQ,
    GS_FIELD_CREATE_OUTPOST_REQ,
    GS_FIELD_USER_OUTPOST_UPGRADE_REQ,
    GS_PLUNDER_BAIL_REQ,
    GS_GUILD_BUILDING_CONSTRUCT_REQ,
    GS_GUILD_INVADER_EVENT_START_REQ,
    GS_GUILD_CHANGE_MARK_REQ,
};

static constexpr ePACKET_ID kRefusedInChattingBlock[] = {
    GS_CHAT_ALL_GET_REQ,      GS_CHAT_SERVER_SET_REQ, GS_CHAT_GUILD_SET_REQ,  GS_CHAT_GROUP_SET_REQ,
    GS_CHAT_PERSONAL_SET_REQ, GS_CHAT_GLOBAL_SET_REQ, GS_CHATROOM_CREATE_REQ,
};
static constexpr ePACKET_ID kAllowedInRefundBlock[] = {
    GS_LOGIN_REQ,
    GS_BASE_INFOEX_REQ,
    GS_BASE_GAMESTART_REQ,
    GS_USER_PING_REQ,
    GS_MAIL_INFO_REQ,
    GS_MAIL_DETAIL_INFO_REQ,
    GS_COMMANDER_ATTENDANCE_REWARD_REQ,
    GS_USER_NEWMARK_DELETE_REQ,
    GS_PRODUCT_PURCHASE_REQ,
    GS_ROULETTE_PURCHASE_REQ,
    GS_USER_OPINION_REQ,
    GS_GUILD_BUILDING_CONTRIBUTE_REQ,
    GS_GUILD_RESEARCH_CONTRIBUTE_REQ,
    GS_INVEN_USE_SHIELD_REQ,
    GS_INVEN_USE_BUFF_REQ,
};
// The client asks for these by itself, some of them each second until they are answered. So the player gets no notice
// when they are refused.
static constexpr ePACKET_ID kQuietInRefundBlock[] = {
    GS_ADVERTISE_REFRESH_REQ,          GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ, GS_FORGOTTENLAB_BUILDING_INFO_REQ,
    GS_GUILD_REFRESH_TIME_ATTEND_REQ,  GS_GUILD_REFRESH_TIME_MARKET_REQ,         GS_SERVER_INVASION_HISTORY_REQ,
    GS_SERVER_INVASION_SCORE_INFO_REQ, GS_USER_DAILYASSET_REFRESH_REQ,
};

SendRule SendRuleOf(ePACKET_ID request) {
    if (std::ranges::count(kOnceBehindScreen, request) > 0) return SendRule::OnceBehindScreen;
    return std::ranges::count(kOnceEach, request) > 0 ? SendRule::OnceEach : SendRule::Always;
}

void NetGame::RegistBlockPacket() {
    const auto notice = [](EnumBlockType type) { return [type] { AccountManager::ShowBlockMsg(type); }; };
    BlockGroup& chatting =
        CreateBlockGroup(EnumNetBlockType::ChattingBlock, false, notice(EnumBlockType::ChattingBlock));
    for (const ePACKET_ID request : kRefusedInChattingBlock) chatting.RegistProtocol(request);
    BlockGroup& refund = CreateBlockGroup(EnumNetBlockType::RefundBlock, true, notice(EnumBlockType::RefundBlock));
    for (const ePACKET_ID request : kAllowedInRefundBlock) refund.RegistProtocol(request);
    for (const ePACKET_ID request : kQuietInRefundBlock) refund.RegistMethod(request, [] {});
}

}  // namespace game
