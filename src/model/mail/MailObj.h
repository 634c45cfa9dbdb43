// One mail of the player's mail box. Its texts come as keys with parameters and are put together when they are read,
// so a change of language shows at once.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "core/text/JsonRecord.h"

namespace game {
namespace proto {
struct INFO_MAIL;
}

struct MailParam {
    EnumMailValue Type{};
    std::string Value;
    JSON_RECORD(Type, Value)
};
struct MailText {
    std::string Value;  // a text key
    std::vector<MailParam> Params;
    JSON_RECORD(Value, Params)
};

struct MailObj {
    explicit MailObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_MAIL& record);

    std::string GetTitle() const;
    std::string GetSubTitle() const;
    std::string GetTargetLevel() const;
    std::string GetTargetName() const { return SubTitle.Value; }  // for reports: the player's name as he wrote it
    std::string GetContentsTitle() const;
    std::string GetContents() const;

    bool IsPastEnd() const;
    bool CanReceive() const { return RewardState == EnumMailRewardsState::CanReceive; }

    const std::uint64_t MyObjID;
    EnumMailCategory category{};
    EnumMail MailType{};
    bool NewFlags = false, ReadFlags = false;
    EnumMailRewardsState RewardState{};
    bool PurchaseFlags = false;               // the offer was bought, or the invitation accepted
    std::int64_t BeginTime = 0, EndTime = 0;  // seconds since 1970
    bool IsLock = false;                      // locked by the player: the mail stays listed past its end
    std::int64_t ReferenceID = 0;             // id of the mail's detail; 0: none
    std::vector<ObjID> MailRewards, MailPlunders;

    // Parsed from the mail's properties. Which of them are set depends on the type of mail.
    bool AcceptInvite = false;
    std::uint64_t ImageID = 0, GuildBookMarkKind = 0;
    std::uint64_t HostUserID = 0, HostMailID = 0;  // the player who wrote the mail or whom it is about; 0: nobody
    std::uint64_t ReplayID = 0, ReplayQDTID = 0;
    std::int32_t CashPackageKind = 0;
    std::string MailSpriteKey;
    bool WinFlag = false;
    std::string SendUserName;
    ObjID HighlightObjID;
    std::uint16_t remainDay = 0;
    MailText Title, SubTitle, TargetLevel, ContentsTitle, Contents;
    std::vector<std::string> Datas;

    std::string TraslatedText, TraslatedLanguage;  // empty until the player asks for a translation

private:
    void ParseProperty(const std::string& properties);
};

}  // namespace game
