// Small records for account windows and from the publisher's web services.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/text/JsonRecord.h"

namespace game {

struct ErrorResult {
    std::string errorType;
    int errorCode = 0;
    // The macro gets the bare member names, so a new field has to be added to this list as well as
    // above.
    JSON_RECORD(errorType, errorCode)
};
// The common frame of the web answers. `result` and `error` are both there at all times, with
// default values where nothing was filled in, so an empty result alone doesn't tell a failure from
// an empty answer. With CountryCode the country is found at result.code.
template <class Info>
struct WebAnswer {
    int status = 0;
    Info result;
    ErrorResult error;
    JSON_RECORD(status, result, error)
};

struct CountryCodeInfo {
    std::string code;  // "KR"
    JSON_RECORD(code)
};
using CountryCode = WebAnswer<CountryCodeInfo>;
struct MCCInfo {
    std::string mcc, code;  // codes of a mobile network and of its country
    JSON_RECORD(mcc, code)
};
// The list sits one level down: with AllMCCInfo the entries are at result.mccCode.
struct AllMCCList {
    std::vector<MCCInfo> mccCode;
    JSON_RECORD(mccCode)
};
using AllMCCInfo = WebAnswer<AllMCCList>;

struct CorvaneCheckInfo {
    int flag = 0;
    std::string bypass_userkey;
    JSON_RECORD(flag, bypass_userkey)
};
struct CorvaneNoticeInfo {
    std::int64_t start_date = 0, end_date = 0, idx = 0;
    std::string title, url, content;
    int platform = 0;
    std::string gserver;
    int frequency_time = 0;
    bool frequency = false;
    JSON_RECORD(start_date, end_date, idx, title, url, content, platform, gserver, frequency_time, frequency)
};
// Differs from CorvaneNoticeInfo in its times, end_time and current_time, and in having two image
// paths in place of `content`.
struct CorvaneImageInfo {
    std::int64_t end_time = 0, current_time = 0;
    std::string image_path, image_path2, gserver;
    std::int64_t idx = 0;
    std::string title, url;
    int platform = 0, frequency_time = 0;
    bool frequency = false;
    JSON_RECORD(end_time, current_time, image_path, image_path2, gserver, idx, title, url, platform, frequency_time,
                frequency)
};
// `info` is held by value, so it exists with empty fields even when no notice was sent.
struct UrgentNoticeInfo {
    CorvaneCheckInfo corvane_check;
    CorvaneNoticeInfo info;
    JSON_RECORD(corvane_check, info)
};
// Nothing here ties `count` to the length of `notice`, so loops must go by the vector's own size.
// The same holds for ImageNoticeInfo.
struct NormalNoticeInfo {
    int count = 0;
    std::vector<CorvaneNoticeInfo> notice;
    JSON_RECORD(count, notice)
};
struct ImageNoticeInfo {
    int count = 0;
    std::vector<CorvaneImageInfo> imageNotice;
    JSON_RECORD(count, imageNotice)
};
using UrgentNotice = WebAnswer<UrgentNoticeInfo>;
using NormalNotice = WebAnswer<NormalNoticeInfo>;
using ImageNotice = WebAnswer<ImageNoticeInfo>;
struct IPList {
    std::vector<std::string> ips;
    JSON_RECORD(ips)
};

struct CorvaneCouponReward {
    int reward_type = 0, reward_code = 0;
    std::string user_msg;
    JSON_RECORD(reward_type, reward_code, user_msg)
};
using CorvaneCouponResult = WebAnswer<CorvaneCouponReward>;

// All three ranks are text, so numeric levels must be converted before they are stored here.
struct CSParam {                                            // what customer service learns about the player
    std::string zorvex_vip;                                 // VIP level in the game
    std::string corvane_vip_level, corvane_vip_level_name;  // rank at the publisher
    JSON_RECORD(zorvex_vip, corvane_vip_level, corvane_vip_level_name)
};

struct PolicyURLInfo {
    std::string url;
    JSON_RECORD(url)
};

}  // namespace game
