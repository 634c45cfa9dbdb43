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
    std::string GetTargetName() const { return SubTitle.Value; }  // of a report: a player's name as he wrote it
    std::string GetContentsTitle() const;
    std::string GetContents() const;

    bool IsPastEnd() const;
    bool CanReceive() const { return RewardState == EnumMailRewardsState::CanReceive; }

    const std::uint64_t MyObjID;
    EnumMailCategory category{};
    EnumMail MailType{};
    bool NewFlags = false, ReadFlags = false;
    EnumMailRewardsState RewardState{};
    bool PurchaseFlags = false;               // what it offers was bought, or the invitation accepted
    std::int64_t BeginTime = 0, EndTime = 0;  // seconds since 1970
    bool IsLock = false;                      // by the player: stays listed past its end
    std::int64_t ReferenceID = 0;             // of its detail; 0 without one
    std::vector<ObjID> MailRewards, MailPlunders;

    // What its properties tell, by its type.
    bool AcceptInvite = false;
    std::uint64_t ImageID = 0, GuildBookMarkKind = 0;
    std::uint64_t HostUserID = 0, HostMailID = 0;  // who wrote it or whom it is about; 0: nobody
    std::uint64_t ReplayID = 0, ReplayQDTID = 0;
    std::int32_t CashPackageKind = 0;
    std::string MailSpriteKey;
    bool WinFlag = false;
    std::string SendUserName;
    ObjID HighlightObjID;
    std::uint16_t remainDay = 0;
    MailText Title, SubTitle, TargetLevel, ContentsTitle, Contents;
    std::vector<std::string> Datas;

    std::string TraslatedText, TraslatedLanguage;  // empty until the player asks for it

private:
    void ParseProperty(const std::string& properties);
};

}  // namespace game
