// What the platform's services are told about this client, and the country that its player seems to be in.
#pragma once
#include <string>

#include "platform/sdk/Settings.h"

namespace game {

class ZQCorvaneSettings {
public:
    using LogLevel = Corvane::LogLevel;
    using Market = Corvane::Market;
    enum class MarketCode {  // stores, as notices number them
        ALL = 0,
        Google = 1,
        Apple = 2,
        NStore = 4,
        OneStore = 5,
        LG_UPLUS = 6,
        XBox360 = 11,
        Baidu = 12,
        Xiaomi = 13,
        UC = 14,
        Wandoujia = 15,
        Huawei = 17,
        Lenovo = 18,
        MyCard = 21,
        FacebookCanvas = 22,
        Gameroom = 23,
        Oculus = 24,
        Alipay = 25,
        Apple_GameCenter = 26,
        Amazon = 27,
        PG_CORVANE = 33,
        ETC = 90
    };

    static constexpr int GAME_CODE = 139;
    static constexpr LogLevel LOG_LEVEL = LogLevel::RELEASE;
    static constexpr Market LAUNCH_STORE = Market::GOOGLE;
    static constexpr bool IsNoticeDevice(MarketCode code) {  // whether this client shows notices for that store
        return code == MarketCode::ALL || (code == MarketCode::Google && LAUNCH_STORE == Market::GOOGLE) ||
               (code == MarketCode::OneStore && LAUNCH_STORE == Market::ONESTORE);
    }

    // Defaults until the player's phone or country is known.
    static inline std::string MCC = "450";  // the mobile country code
    static inline std::string CountryCode = "KR";
};

}  // namespace game
