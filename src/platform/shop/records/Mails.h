// The mails in which the web application server sends what was bought.
#pragma once
#include "platform/shop/records/Packages.h"

namespace game {

// Asks for packages by their kinds, and the answer has the same form as the shop's own package
// lists.
struct MailPackageListInfoRequest : WasRequest {
    std::vector<int> CashPackKinds;
    JSON_RECORD_AFTER(WasRequest, CashPackKinds)
};
struct MailPackageListInfoResponse : PackageInfoResponse {};

// These numbers are separate from those of ShopMailCategory: Message is 1 here but 2 there, and
// since both are plain ints, the compiler won't notice a mix-up.
struct ShopMailType {
    enum : int {
        Message = 1,
        ShopFunctionReward = 101,
        ShopNormal = 102,
        ShopEventNM = 103,
        ShopEventFirstCharge = 104,
        ShopEventDailyProduct = 105,
        ShopGuildPresent = 106,
        ShopPeriodReward = 107,
        ShopPeriodRewardLastDay = 108,
        GM_Alarm = 120,
        GM_Notice = 200
    };
};
struct ShopMailCategory {
    enum : int { None, Alarm, Message, Report, Notice };
};
// Type says how to take Value, as the text itself or as a key for one. Each Param makes that
// choice for itself, but has no Params of its own, so texts nest just one level deep.
struct ShopMailText {
    enum : int { Text = 1, TextKey = 2 };
    struct Param {
        std::string Value;
        int Type = Text;
        JSON_RECORD(Value, Type)
    };
    std::vector<Param> Params;
    std::string Value;
    int Type = Text;
    JSON_RECORD(Params, Value, Type)
};
struct MailPropertis {
    ShopMailText Contents, ContentsTitle;
    std::string Rewards;
    ShopMailText SubTitle, Title;
    int ProductKind = 0;
    ShopMailText ProductTitle;
    int Ver = 1;
    JSON_RECORD(Contents, ContentsTitle, Rewards, SubTitle, Title, ProductKind, ProductTitle, Ver)
};
struct GuildMemberMailInfo {
    std::int64_t UID = 0, MailID = 0;
    JSON_RECORD(UID, MailID)
};
// Without a JSON_RECORD and without default values, it can only be made from a mail's record or
// copied.
struct Client_GuildMemeberInfo {  // the same for the client's own use; it never travels
    explicit Client_GuildMemeberInfo(const GuildMemberMailInfo& mail) : UID(mail.UID), MailID(mail.MailID) {}
    std::int64_t UID, MailID;
};

}  // namespace game
