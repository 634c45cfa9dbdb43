/*
 * Stores the shipments of support within the guild and answers what the player can claim and
 * whether he can still send today. A record is stored through SetData, which also works out its
 * deadlines; the hooks before and after compare what there was to claim, so that an arrival is
 * announced once. Checks for sending combine stored shipments with transports that are still
 * marching.
 */
#include "model/guild/GuildSupportAssetContainer.h"

#include <algorithm>
#include <tuple>

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/TimeCheck.h"
#include "data/tables/COMMON_GUILD_SUPPORT_ASSET_INFO.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
template class TDefaultObjContainer<GuildSupportAssetContainer, ObjID, GuildSupportAssetObj,
                                    DATA_BASE_INFO_GUILD_SUPPORT_ASSET>;

static const auto* RowOf(EnumGuildSupportAssetType type) {
    return COMMON_GUILD_SUPPORT_ASSET_INFO::Instance().GetTYPETABLE(static_cast<std::int64_t>(type));
}

// The deadlines build on each other and need the type and the sending time, so they come last.
// Sent at 1000 with an ActivePeriod of 600 and a StoragePeriod of 300, a shipment can be claimed
// until 1600 and ends at 1900. If the table has no row for the type, both keep their former
// values, which are 0 in a new object.
void GuildSupportAssetObj::SetData(const proto::INFO_GUILD_SUPPORT_ASSET& record) {
    Take(GuildID, record.GuildID());
    Take(ReceiverID, record.ReceiverID());
    Take(SenderID, record.SenderID());
    Take(SenderName, record.SenderName());
    Take(SupportType, record.SupportType());
    Take(Date, record.Date());
    Take(DateUTC, record.DateUTC());
    Take(Assets, record.Assets());
    RewardFlag = record.RewardFlag() > 0;
    if (const auto* const row = RowOf(SupportType)) {
        ReceiveEndTimeUTC = DateUTC + row->ActivePeriod;
        EndTimeUTC = ReceiveEndTimeUTC + row->StoragePeriod;
    }
}
// A shipment sent exactly at the start of today still counts as an earlier one, because the
// comparison includes equality.
bool GuildSupportAssetObj::IsOverRefreshTime() const {
    return Util::ConvertUTCSecondsToDateTime(DateUTC) <= Util::GetTodayMorning();
}
bool GuildSupportAssetObj::IsOverActiveTime() const {
    return Util::IsTimeExpired(Util::ConvertUTCSecondsToDateTime(ReceiveEndTimeUTC));
}
bool GuildSupportAssetObj::IsOverTime() const {
    return Util::IsTimeExpired(Util::ConvertUTCSecondsToDateTime(EndTimeUTC));
}

// A record of another guild gets an empty id in place of its own.
ObjID GuildSupportAssetContainer::ExportObjID(const proto::INFO_GUILD_SUPPORT_ASSET& record) {
    return MyGuild::Is(record.GuildID()) ? ObjID(record.SupportID()) : ObjID();
}

// Support for the player

bool GuildSupportAssetContainer::HasToReceive() const {
    return Exists([](const GuildSupportAssetObj& support) {
        return support.ReceiverID == User::UserID() && support.CanReceive();
    });
}
std::vector<GuildSupportAssetContainer::Support> GuildSupportAssetContainer::GetReceiveList(
    EnumGuildSupportAssetType type) const {
    const auto* const row = RowOf(type);
    if (!row) return {};
    std::vector<Support> received = FindAll([&](const GuildSupportAssetObj& support) {
        return support.ReceiverID == User::UserID() && support.SupportType == type;
    });
    // The id breaks ties between equal dates, so the order is the same at each call. The trimming
    // below counts from the front and relies on the newest being there.
    std::ranges::sort(received, std::greater(),
                      [](const Support& support) { return std::tuple(support->Date, support->MyObjID); });
    int over = 0;
    // Shipments that can still be claimed by date are neither counted nor removed. With an
    // ExpiredCount of 3, the two newest expired ones stay and the third and later ones go. The
    // counter is captured by reference, so it survives if the algorithm copies the predicate.
    std::erase_if(received,
                  [&](const Support& support) { return support->IsOverActiveTime() && ++over >= row->ExpiredCount; });
    return received;
}

void GuildSupportAssetContainer::OnPreProcessData(const ObjID&, DATA_BASE_INFO_GUILD_SUPPORT_ASSET*) {
    m_hadToReceive = HasToReceive();
}
void GuildSupportAssetContainer::OnPostProcessData(eObjContainerProcess result, const ObjID&,
                                                   const Ptr<GuildSupportAssetObj>& support,
                                                   DATA_BASE_INFO_GUILD_SUPPORT_ASSET*) {
    // The event marks the change from nothing to claim to something: a second shipment that comes
    // while the first is unclaimed raises none. The result is tested before the shipment is
    // dereferenced.
    const bool isFirst = result == eObjContainerProcess::PostUpserted && !m_hadToReceive;
    if (isFirst && support->ReceiverID == User::UserID() && support->CanReceive()) {
        Raise(GameEvent::ID::ARRIVE_GUILD_SUPPORT_ASSET);
    }
}

// Support from the player

template <class Wanted>
bool GuildSupportAssetContainer::HasSentToday(EnumGuildSupportAssetType type, const Wanted& wanted) const {
    // The developers' switch comes first and overrules both sources below.
    if (bNoCheckSendCondition) return false;
    const bool hasArrived = Exists([&](const GuildSupportAssetObj& support) {
        return support.SenderID == User::UserID() && support.SupportType == type && !support.IsOverRefreshTime() &&
               wanted(support.ReceiverID);
    });
    // A transport on its way blocks another one whatever day it set out, since its date isn't
    // looked at. Without this check the player could send again before the first shipment is
    // recorded.
    return hasArrived ||
           std::ranges::any_of(Field::FieldTaskContainer().GetDataByOwnerID(User::ObjID()), [&](const auto& march) {
               return march->FieldTaskKind() == EnumFieldTaskKind::Transport &&
                      march->TransportInfo.SupportAssetKind == static_cast<int>(type) &&
                      wanted(static_cast<std::int64_t>(march->DefenderID.DatabaseID()));
           });
}
bool GuildSupportAssetContainer::IsAlreadySend_PersonalSupportAsset(std::int64_t receiverID) const {
    return HasSentToday(EnumGuildSupportAssetType::Support_Personal,
                        [&](std::int64_t receiver) { return receiver == receiverID; });
}
bool GuildSupportAssetContainer::IsAlreadySend_RandomSupportAsset() const {
    return HasSentToday(EnumGuildSupportAssetType::Support_Random, [](std::int64_t) { return true; });
}

// Depots

bool GuildSupportAssetContainer::IsNeedUpdateDetpotInfo() const {
    // Both conditions count: even after an update today, a member whose depot level is still 0
    // keeps this true. The player himself is left out, so his own level can't cause it.
    return !Util::IsToday(m_lastUpdate_MemberDepotInfo) ||
           MyGuild::GuildMemberContainer().Exists([](const GuildMemberObj& member) {
               return member.DepotLV == 0 && member.MyObjID != static_cast<std::uint64_t>(User::UserID());
           });
}
void GuildSupportAssetContainer::UpdateMemberDepotInfoTime() {
    m_lastUpdate_MemberDepotInfo = RealTimer::UtcNow();
}

}  // namespace game
