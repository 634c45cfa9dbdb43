/*
 * Maps a mail type to the way the mail box treats it. MailKindOf searches a constant table of
 * ranges of EnumMail values and falls back to one general entry, so a caller gets a usable kind
 * for any type. The two predicates don't consult that table: they compare with fixed types, and
 * CanTranslateMail builds on IsCustomMail.
 */
#include "ui/mail/MailKinds.h"

#include <algorithm>

namespace game {

const MailKind& MailKindOf(EnumMail type) {
    using enum EnumMail;
    using View = MailView;
    using Bar = MailBar;
    // A row covers the enum values from first to last, both ends included, so types between the
    // ends belong to it without being named here. A value added to EnumMail inside such a range
    // silently takes on that row's view and bar. Where ranges overlap, the earlier row wins.
    static constexpr MailKind kKinds[] = {
        {ShopPackage, ShopPackage, View::Package, Bar::Package, false},
        {ShopFunctionReward, ShopFunctionReward, View::Text, Bar::None, false},
        {ShopBooking, ShopBookingEvent, View::Booking, Bar::Booking, true},
        {PrisonerRelease, PrisonerRelease, View::Text, Bar::Rewards, false},
        {UserIndividual, UserIndividual, View::Text, Bar::Writer, true},
        {SuperlatveItemGet, SuperlatveItemGet, View::Highlight, Bar::Rewards, true},
        {SiegeWarOpenNotice, SiegeWarOpenNotice, View::SiegeWar, Bar::Rewards, false},
        {InvasionSiegeWarDefeat, InvasionSiegeWarDefeat, View::Text, Bar::Rewards, false},
        {Report, Report, View::Battle, Bar::Rewards, true},
        {BattleUser, BattleUser, View::Battle, Bar::Report, true},
        {BattleResource, BattleInvaderDefense, View::Battle, Bar::Report, true},
        {BattleCity, BattleCity, View::Battle, Bar::Report, false},
        {BattleFail, BattleFail_SiegeWar, View::Battle, Bar::LostReport, true},
        {ScoutFail, ScoutFail, View::Scout, Bar::None, false},
        {ScoutResource, ScoutUserResource, View::Scout, Bar::Scout, false},
        {ScoutUser, ScoutOutpost, View::Scout, Bar::Scout, true},
        {ScoutedByUser, ScoutedByUser, View::Scout, Bar::None, false},
        {InvalidBattleToShield, InvalidScoutToScoutShield, View::Invalid, Bar::Rewards, false},
        {FieldEdgeLimitWarning, FieldEdgeLimitWarning, View::Text, Bar::Rewards, false},
        {GuildNotice, GuildNotice, View::Text, Bar::Rewards, false},
        {GuildInvite, GuildInvite, View::Guild, Bar::Invitation, false},
        {GuildJoin, GuildChangeMaster, View::Guild, Bar::None, false},
        {GuildMessage, GuildMessage, View::Text, Bar::Rewards, false},
        {GuildChangeMaster_bySystem, GuildBookmark, View::Guild, Bar::None, false},
        {EventChallengeNormal, EventChallengeExtreme, View::Text, Bar::Event, true},
        {EventRakingRewardNormal, EventRakingRewardServerLife, View::Ranking, Bar::Rewards, true},
        {AssignRole, AssignRole, View::Text, Bar::Rewards, false},
        {InvasionRoundReward, InvasionRoundReward, View::Text, Bar::Event, true},
    };
    // For types outside the ranges above. Its own first and last take no part in the search.
    static constexpr MailKind kOther{EnumMail(), EnumMail(), View::Text, Bar::Rewards, true};
    const auto* const kind =
        std::ranges::find_if(kKinds, [&](const MailKind& each) { return each.first <= type && type <= each.last; });
    // Both possible results are static, so the reference stays valid after the call.
    return kind == std::end(kKinds) ? kOther : *kind;
}

bool IsCustomMail(EnumMail type) {
    using enum EnumMail;
    return type == UserIndividual || type == GuildNotice || type == GuildInvite || type == GuildMessage;
}
bool CanTranslateMail(EnumMail type) {
    return IsCustomMail(type) || type == EnumMail::GuildBookmark;
}

}  // namespace game
