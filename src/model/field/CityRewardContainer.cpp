/*
 * Works out whether the player can take a city's daily reward, and whether the stored answers are
 * still fresh enough to say so. The answers arrive through SetData, and
 * SetRequestCondition_DailyReward stamps them with an expiry time and the player's current guild.
 * A query with `checkRequest` set tests that stamp first; if it no longer fits, a request goes to
 * the server and the query reports nothing for now. Who holds a city and whether a siege runs are
 * read from the field's cities, not from the answers.
 */
#include "model/field/CityRewardContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/TimeCheck.h"
#include "data/rows/IQDT.h"
#include "model/User.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildRelations.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_CITY.h"
#include "requests/Field.h"

namespace game {
template class TDefaultObjContainer<CityRewardContainer, ObjID, CityRewardObj, DATA_BASE_INFO_CITY_REWARD>;

void CityRewardObj::SetData(const proto::INFO_CITY_REWARD& record) {
    Take(CanDailyReward, record.CanDailyReward());
}
ObjID CityRewardContainer::ExportObjID(const proto::INFO_CITY_REWARD& record) {
    return record.CityID();
}

static Ptr<const FODCity> City(const ObjID& id) {
    return Field::FieldObjectContainer().GetGlobalObjectData<FODCity>(id);
}
bool CityRewardContainer::HaveDailyReward(const ObjID& cityID) {
    const auto city = City(cityID);
    return city && HaveDailyReward(*city);
}
bool CityRewardContainer::HaveDailyReward(const FODCity& city) {
    // The table may list a reward, but the city offers none while a siege runs.
    if (city.IsDuringSiegeWar()) return false;
    const auto* const row = Util::CityRowOf(city.MyObjID);
    return row && !row->GetDailyReward().empty();
}
bool CityRewardContainer::HaveDailyRewardInGuild(const ObjID& guildID) {
    return std::ranges::any_of(Field::FieldObjectContainer().Cities(),
                               [&](const auto& city) { return city->IsHeldBy(guildID) && HaveDailyReward(*city); });
}

static bool IsHeldByAllies(const FODCity& city) {
    // Outside a world war server, an alliance gives no claim to a city's reward.
    return RuntimeData::IsServerType(EnumGameServerType::WorldWar) && GuildRelations::IsMyAlliance(city.GuildID);
}
static bool HaveDailyRewardInAlliance() {
    return std::ranges::any_of(Field::FieldObjectContainer().Cities(), [](const auto& city) {
        return IsHeldByAllies(*city) && CityRewardContainer::HaveDailyReward(*city);
    });
}

void CityRewardContainer::SetRequestCondition_DailyReward(std::int64_t nextResetTime) {
    m_dailyRewardResetRealTime = nextResetTime;
    // The answers are tied to the guild the player has at this moment, so a later change of guild
    // makes them stale before they expire.
    m_lastGuildID = User::Instance().GuildID;
}
DateTime CityRewardContainer::EndOfDay() const {
    return Util::ConvertUTCSecondsToDateTime(m_dailyRewardResetRealTime);
}
bool CityRewardContainer::CheckRequestCondition_DailyReward() {
    const ObjID& guild = User::Instance().GuildID;
    if (guild.IsEmpty()) return false;
    // The server isn't asked if neither the guild nor its allies hold a city with a reward.
    if (!HaveDailyRewardInGuild(guild) && !HaveDailyRewardInAlliance()) return false;
    // After ForgetRequestCondition the end of the day lies in 1970, so this test fails and the
    // next lines ask again.
    if (EndOfDay() > RealTimer::UtcNowExactly() && m_lastGuildID == guild) return true;
    SendHandle::SendGS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ();
    return false;
}

int CityRewardContainer::GetNewMarkCount_CItyDailyReward(bool checkRequest) {
    if (RuntimeData::IsInInvasionServer() || (checkRequest && !CheckRequestCondition_DailyReward())) return 0;
    int count = 0;
    // The freshness test has been made once above; passing false keeps the loop from repeating it,
    // and its request, for each city.
    for (const auto& [id, reward] : Repository()) count += CanReceive_CItyDailyReward(id, false);
    return count;
}

// A member who has joined the guild today, after the siege war, has no part in the reward.
static bool HasComeTooLate(const FODCity& city, const GuildMemberObj& member) {
    // The length of the siege in game time is added to its real start. With a start at 1,000,000
    // and game time from 5,000 to 8,600, the end is 1,003,600: a member who joined today at
    // 1,003,601 is too late, one who joined at 1,003,600 isn't.
    const std::int64_t end = city.StartRealTime + city.EndGameTime - city.StartGameTime;
    return end < member.MemberJoinTime && Util::IsToday(Util::ConvertUTCSecondsToDateTime(member.MemberJoinTime));
}
bool CityRewardContainer::CanReceive_CItyDailyReward(const ObjID& cityID, bool checkRequest) {
    if (!HaveDailyReward(cityID) || (checkRequest && !CheckRequestCondition_DailyReward())) return false;
    const auto reward = GetData(cityID);
    // HaveDailyReward has already found the city by the same lookup, so it is used below without a
    // null test.
    const auto city = City(cityID);
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    const ObjID& guild = User::Instance().GuildID;
    const bool isOfMyGuild = m_lastGuildID == guild;  // else the rewards are a former guild's
    if (!city->IsHeldBy(guild) && !IsHeldByAllies(*city)) return false;
    return reward && me && isOfMyGuild && city->CityStatus != EnumCityStatus::Disabled && !HasComeTooLate(*city, *me) &&
           reward->CanDailyReward;
}

}  // namespace game
