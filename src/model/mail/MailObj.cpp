/*
 * Fills a mail from its message record and turns the stored text keys into shown strings. SetData
 * copies the record's fields, then parses the JSON of its properties, whose meaning depends on the
 * mail type copied before. The text getters store nothing: they look up filling functions by mail
 * type in one table, and MakeText resolves the parameters, lets the filling arrange them and
 * formats the pattern behind the key. Until SetData has run, the mail holds empty texts, so the
 * getters return empty strings.
 */
#include "model/mail/MailObj.h"

#include <algorithm>
#include <stdexcept>

#include "core/text/Number.h"
#include "core/time/RealTimer.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/QdtText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/typed/AsWritten.h"
#include "engine/Log.h"
#include "model/User.h"
#include "model/items/EquipmentNames.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_MAIL.h"

namespace game {

namespace {
// A staging copy of the JSON: ParseProperty moves values on to the mail after the whole text has
// been parsed, so properties that can't be parsed leave the mail as it was.
struct MailProperty {
    MailText Title, SubTitle, ContentsTitle, Contents, Level;
    std::vector<std::string> Datas;
    std::int16_t InviteFlag = 0;
    std::uint64_t Image = 0, GuildBookMarkKind = 0, ReplayID = 0, HostUser = 0, HostMail = 0, ReplayQDTID = 0;
    // The kind arrives as a text here, while the mail keeps it as a number; ParseProperty converts
    // it.
    MailText CashPackageKind, PurchaseMailSpriteKey;
    JSON_RECORD(Title, SubTitle, ContentsTitle, Contents, Level, Datas, InviteFlag, Image, GuildBookMarkKind, ReplayID,
                HostUser, HostMail, ReplayQDTID, CashPackageKind, PurchaseMailSpriteKey)
};
}  // namespace

void MailObj::SetData(const proto::INFO_MAIL& record) {
    Take(category, record.Category());
    Take(MailType, record.Type());
    Take(NewFlags, record.NewFlags());
    Take(ReadFlags, record.ReadFlags());
    Take(RewardState, record.RewardState());
    Take(PurchaseFlags, record.PurchaseFlags());
    Take(BeginTime, record.BeginTime());
    Take(EndTime, record.EndTime());
    Take(IsLock, record.StateLock());
    Take(ReferenceID, record.ReferenceID());
    Take(MailRewards, record.Rewards());
    Take(MailPlunders, record.Plunders());
    // Has to follow the Take of MailType above, because the parser decides by the type which
    // fields to set and how to read the first data entry.
    ParseProperty(Taken<std::string>(record.Properties()));
}

template <class T>
static void TakeNumber(T& field, std::string_view text) {  // leaves `field` as it is if the text isn't a number
    if (const auto number = ParseNumber<T>(text)) field = *number;
}

void MailObj::ParseProperty(const std::string& properties) {
    auto property = Util::JsonToObject<MailProperty>(properties);
    if (!property) return;
    Title = std::move(property->Title);
    SubTitle = std::move(property->SubTitle);
    TargetLevel = std::move(property->Level);
    ContentsTitle = std::move(property->ContentsTitle);
    Contents = std::move(property->Contents);
    // Datas keeps its earlier entries when the new properties bring none, whereas the fields
    // around it are overwritten in either case.
    if (!property->Datas.empty()) Datas = std::move(property->Datas);
    AcceptInvite = property->InviteFlag != 0;
    ImageID = property->Image;
    GuildBookMarkKind = property->GuildBookMarkKind;
    HostUserID = property->HostUser;
    HostMailID = property->HostMail;
    ReplayID = property->ReplayID;
    ReplayQDTID = property->ReplayQDTID;

    using enum EnumMail;
    if (MailType == ShopPackage || MailType == ShopBooking || MailType == ShopBookingEvent) {
        TakeNumber(CashPackageKind, property->CashPackageKind.Value);
        // Both booking types bring their own sprite key; for a plain shop package the key stays
        // untouched.
        if (MailType != ShopPackage) MailSpriteKey = std::move(property->PurchaseMailSpriteKey.Value);
    }
    // What follows reads the first entry, and front() on an empty vector is undefined.
    if (Datas.empty()) return;
    const std::string& data = Datas.front();
    if (MailType == UserIndividual) SendUserName = data;
    if (MailType == SuperlatveItemGet) HighlightObjID = ObjID::ConvertToObjID(data);
    if (MailType == SiegeWarOpenNotice) TakeNumber(remainDay, data);
    // This range goes by the declaration order of EnumMail, so an enumerator added between these
    // two is treated as a battle mail too.
    if (BattleUser <= MailType && MailType <= BattleFail_SiegeWar) {
        // The flag passes through a number because the data is a count or sign, not a bool: "2"
        // gives true, "0" and "-1" give false. A text that isn't a number leaves the flag
        // unchanged, since true becomes 1 and 1 > 0 is true again.
        std::int64_t won = WinFlag;
        TakeNumber(won, data);
        WinFlag = won > 0;
    }
}

bool MailObj::IsPastEnd() const {
    // EndTime is in seconds and is scaled by 1000 for the timer, so 90 becomes 90000. IsLock plays
    // no part here: a locked mail past its end gives true as well.
    return RealTimer::IsPastTime(RealTimer::ToUtcTimeFrom(EndTime * 1000));
}

// Texts

using Texts = std::vector<std::string>;
// Turns the parameters of a text into what fills its placeholders. Throws when there are too few, or when one that
// should be a number isn't.
using Filling = Texts (*)(const MailObj& mail, const Texts& parameters);

// The result is assigned in the last step of the guarded block, so a filling that throws leaves it
// empty rather than half made. An empty key returns before anything is looked up.
static std::string MakeText(const MailObj& mail, const MailText& text, Filling filling) {
    std::string made;
    if (text.Value.empty()) return made;
    // Passed as a function so that the description can be put together when it is wanted, not for
    // each text.
    const auto what = [&] { return "the text " + text.Value + " of a mail"; };
    engine::guarded(what, [&] {
        Texts parameters;
        for (const MailParam& param : text.Params) {
            const bool isKey = param.Type == EnumMailValue::TextKey;
            // A parameter is either a key itself, looked up in the Common group, or a literal that
            // goes through AsWritten.
            parameters.push_back(isKey ? std::string(QdtText::GetText(QdtTextGroup::Group::Common, param.Value))
                                       : Util::AsWritten(param.Value));
        }
        const Texts filled = filling(mail, parameters);
        const std::string pattern = Util::Text(text.Value);
        // The line below the title may be a player's name, as he wrote it.
        const bool isName = &text == &mail.SubTitle && filled.empty() && pattern == text.Value;
        made = isName ? Util::AsWritten(pattern)
                      : *FormatAll(pattern, std::vector<FormatArgument>(filled.begin(), filled.end()));
    });
    return made;
}

static std::int64_t NumberIn(const std::string& text) {
    // value() throws if the text isn't a number, which is how a filling turns down a bad
    // parameter.
    return ParseNumber<std::int64_t>(text).value();
}
static std::string AmountIn(const std::string& text) {
    return Util::MakeAmountString(NumberIn(text), {.fullset = true});
}
static std::string GuildIn(const Texts& p) {
    // The first two parameters are used up together, so fillings built on this give one string for
    // both. at() throws if either is absent.
    return Util::GetTextGuildNameColor(p.at(0), p.at(1));
}
// An unknown package gives an empty string, so the rest of the text is still shown; a kind that
// isn't a number throws.
static std::string PackageIn(const std::string& text) {
    const auto* const package = COMMON_PACKAGE_INFO::Instance().GetTABLE(NumberIn(text));
    return package ? Util::Text(package->Name) : "";
}

// The default filling. It returns an empty list for a text without parameters, which the name test
// in MakeText relies on.
static Texts Plain(const MailObj&, const Texts& p) {
    return p;
}
static Texts Guild(const MailObj&, const Texts& p) {
    return {GuildIn(p)};
}
static Texts GuildAndPower(const MailObj& mail, const Texts& p) {
    // The power is read from the mail's data, not from the parameters of the text, so a mail
    // without Datas throws here.
    return {GuildIn(p), AmountIn(mail.Datas.at(0))};
}
static Texts GuildAndLevel(const MailObj&, const Texts& p) {
    // The level goes through a number and back so that a third parameter that isn't a number is
    // refused.
    return {GuildIn(p), std::to_string(NumberIn(p.at(2)))};
}
static Texts GuildAndPackage(const MailObj&, const Texts& p) {
    // Three parameters become two strings: the pattern's first placeholder gets the guild text,
    // the second the package name.
    return {GuildIn(p), PackageIn(p.at(2))};
}
static Texts Package(const MailObj&, const Texts& p) {
    return {PackageIn(p.at(0))};
}
static Texts Amount(const MailObj&, const Texts& p) {
    return {AmountIn(p.at(0))};
}
static Texts Highlight(const MailObj& mail, const Texts&) {
    // Ignores the parameters: the name comes from the object id that ParseProperty read from the
    // first data entry.
    return {Util::GetObjIDName(mail.HighlightObjID)};
}
static Texts Mission(const MailObj& mail, const Texts& p) {
    const auto* const mission = COMMON_MISSION_INFO::Instance().GetTABLE(NumberIn(mail.Datas.at(0)));
    // Plain indexing is enough here, because at(0) above has already thrown for an empty list.
    // Unlike a missing package, a missing mission gives up the whole text.
    if (!mission) throw std::runtime_error("no mission " + mail.Datas[0]);
    return {p.at(0), Util::Text(mission->NameTextKey)};
}
static Texts Ranking(const MailObj&, const Texts& p) {
    return {p.at(0), AmountIn(p.at(1))};
}
static Texts GuildRanks(const MailObj&, const Texts& p) {
    Texts texts = p;
    for (std::string& text : texts) {
        const auto rank = ParseNumber<std::int32_t>(text);
        const std::string name = rank ? Util::GetDefaultGuildRankName(*rank) : "";
        if (!name.empty()) text = name;  // else the number is a player's name, such as 4711
    }
    return texts;
}
static Texts TimeLeft(const MailObj&, const Texts& p) {
    // Too few parameters are no error here: the pattern is formatted without arguments.
    if (p.size() < 2) return {};
    Texts texts = p;
    // The second parameter is replaced if it is a number of seconds and stays as it came
    // otherwise.
    if (const auto seconds = ParseNumber<std::int64_t>(p[1])) {
        texts[1] = Util::TimeSpanSecToDigitalString(*seconds, {.absolutely = true, .showHours = true});
    }
    return texts;
}

struct MailFilling {
    EnumMail type;
    Filling title = Plain, subTitle = Plain, contents = Plain;
    // Initialised from the member before it, so a row that names three fillings uses its contents
    // filling for the player's own mail too: FieldEdgeLimitWarning gets TimeLeft in both cases.
    Filling ownContents = contents;  // for a mail about the player himself
};
static const MailFilling& FillingOf(EnumMail type) {
    using enum EnumMail;
    // The None row has to stay first: it is the fallback for types that aren't listed and fills
    // their texts with Plain. The search takes the first match, so a second row for the same type
    // would have no effect.
    static constexpr MailFilling kFillings[] = {
        {None},
        {CastleUpgrade, Guild, Plain, GuildAndLevel, Plain},
        {SuperlatveItemGet, Guild, Highlight, GuildAndPackage, Package},
        {BattlePowerAchievement, GuildAndPower, Amount, GuildAndPower, Amount},
        {FieldEdgeLimitWarning, Plain, Plain, TimeLeft},
        {GuildGradUp, Plain, Plain, GuildRanks},
        {GuildGradDown, Plain, Plain, GuildRanks},
        {EventChallengeNormal, Plain, Plain, Mission},
        {EventChallengeExtreme, Plain, Plain, Mission},
        {EventRakingRewardNormal, Plain, Plain, Mission},
        {EventRakingRewardExtreme, Plain, Plain, Mission},
        {EventRakingRewardServerLife, Plain, Plain, Ranking},
        {PayBack, Plain, Plain, Guild},
    };
    const auto* const found = std::ranges::find(kFillings, type, &MailFilling::type);
    return found == std::end(kFillings) ? kFillings[0] : *found;
}

std::string MailObj::GetTitle() const {
    return MakeText(*this, Title, FillingOf(MailType).title);
}
std::string MailObj::GetSubTitle() const {
    // Without an object there is no name to fill in, so the line stays empty.
    if (MailType == EnumMail::SuperlatveItemGet && HighlightObjID.IsEmpty()) return {};
    return MakeText(*this, SubTitle, FillingOf(MailType).subTitle);
}
std::string MailObj::GetTargetLevel() const {
    return MakeText(*this, TargetLevel, Plain);
}
std::string MailObj::GetContentsTitle() const {
    // Shares the title's filling, so the key of the contents title has to expect the same
    // placeholders as the title's.
    return MakeText(*this, ContentsTitle, FillingOf(MailType).title);
}
std::string MailObj::GetContents() const {
    // The contents of such a mail are the message itself, so they are neither looked up as a key
    // nor formatted.
    if (MailType == EnumMail::UserIndividual) return Util::AsWritten(Contents.Value);
    const MailFilling& filling = FillingOf(MailType);
    // Picks the wording for a mail about the player himself: a CastleUpgrade of his own is filled
    // by Plain, one of somebody else by GuildAndLevel.
    const bool isOwn = HostUserID == static_cast<std::uint64_t>(User::UserID());
    return MakeText(*this, Contents, isOwn ? filling.ownContents : filling.contents);
}

}  // namespace game
