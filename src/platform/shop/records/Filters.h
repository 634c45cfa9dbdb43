// How the web application server decides which tabs and packages a player sees.
#pragma once
#include "platform/shop/WasRecord.h"

namespace game {

struct TabLocalization {
    int TabKind = 0, LanguageType = 0;
    std::string TabName, RecommendText;
    JSON_RECORD(TabKind, LanguageType, TabName, RecommendText)
};
// The three levels are texts while the order and the visibility are numbers, so the levels need
// parsing before they can be compared.
struct TabFilterTable {
    int TAB_KIND = 0;
    std::string CASTLE_LEVEL, PAYING_LEVEL, VIP_LEVEL;
    int ORDER_NUM = 0, VISIBILITY = 0;
    JSON_RECORD(TAB_KIND, CASTLE_LEVEL, PAYING_LEVEL, VIP_LEVEL, ORDER_NUM, VISIBILITY)
};
// EXCEPTION_COUNTY_CODE has to remain the last member, because ToNumberedJson below drops whatever
// comes last. Its spelling is also its name in JSON.
struct FilterTable {
    int CASHPACK_KIND = 0;
    std::string CASTLE_LEVEL, PAYING_LEVEL;
    int GROUP_CODE = 0, GROUP_ORDER = 0, COOLTIME = 0;
    std::string PRECEDENCE;
    int POPUP_STORE = 0, VISIBILITY = 0;
    std::string SUB_GROUP_CODE, SUB_GROUP_ORDER, SUB_GROUP_CASTLE_LEVEL, DISPLAY_SERVER_ID, SUB_PAYING_LEVEL, EXCEPTION,
        DISPLAY_GAME_CODE, EXCEPTION_HERO, FOCUS_PAYING_LEVEL, SERVER_BIRTHDAY, VIP_LEVEL, DISPLAY_CASTLE_LEVEL,
        EXCEPTION_COUNTY_CODE;
    JSON_RECORD(CASHPACK_KIND, CASTLE_LEVEL, PAYING_LEVEL, GROUP_CODE, GROUP_ORDER, COOLTIME, PRECEDENCE, POPUP_STORE,
                VISIBILITY, SUB_GROUP_CODE, SUB_GROUP_ORDER, SUB_GROUP_CASTLE_LEVEL, DISPLAY_SERVER_ID,
                SUB_PAYING_LEVEL, EXCEPTION, DISPLAY_GAME_CODE, EXCEPTION_HERO, FOCUS_PAYING_LEVEL, SERVER_BIRTHDAY,
                VIP_LEVEL, DISPLAY_CASTLE_LEVEL, EXCEPTION_COUNTY_CODE)
};
// This overload is preferred to the general template for a FilterTable, and cuts the 22 members
// down to 21 for MessagePack.
inline Json ToNumberedJson(const FilterTable& filter) {  // the last member has no number: it travels in JSON only
    // The explicit template argument selects the general version; without it the function would
    // call itself forever. The array is copied so that it can be shortened.
    Json::Array members = *ToNumberedJson<FilterTable>(filter).If<Json::Array>();
    members.pop_back();
    return members;
}
struct GroupTable {
    int GROUP_CODE = 0, GROUP_DISPLAY = 0, GROUP_ITEM_ROLLING = 0, GROUP_ROLLING = 0, GROUP_ROLLING_TIME = 0;
    JSON_RECORD(GROUP_CODE, GROUP_DISPLAY, GROUP_ITEM_ROLLING, GROUP_ROLLING, GROUP_ROLLING_TIME)
};
// Has the same three members as HeroInfoGet, but describes a hero in a filter and not a row of the
// player's heroes.
struct ExceptionHeroInfo {
    int HeroKind = 0, Rank = 0, SubRank = 0;
    JSON_RECORD(HeroKind, Rank, SubRank)
};
struct ServerPackageInfo {
    int PACKAGE_KIND = 0;
    std::string VALUE;
    JSON_RECORD(PACKAGE_KIND, VALUE)
};

}  // namespace game
