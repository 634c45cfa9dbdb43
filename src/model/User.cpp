#include "model/User.h"

#include "core/Enums.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "model/base/AchievementContainer.h"
#include "model/base/AttendanceContainer.h"
#include "model/base/BuildingContainer.h"
#include "model/base/ChronicleStepContainer.h"
#include "model/base/FirstContentsContainer.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/base/LabContainer.h"
#include "model/base/PlunderContainer.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/field/BookMarkContainer.h"
#include "model/field/PrivatePawnContainer.h"
#include "model/field/RaderSearchContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/BlockContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/ShieldLogContainer.h"
#include "model/player/SystemNoticeContainer.h"
#include "model/player/UserBaseData.h"
#include "model/player/UserListContainer.h"
#include "model/player/UserVIPData.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/UnitStatContainer.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_GUILD.h"

namespace game {

#define PLANNED(name)
struct User::Contents {
#define CONTENT(name) const Ptr<game::name> name = game::name::New();
#include "model/Contents.def"
#undef CONTENT
};

User::User() : m_contents(std::make_unique<Contents>()) {}
User::~User() = default;

#define CONTENT(name)                        \
    game::name& User::name() {               \
        return *Instance().m_contents->name; \
    }
#include "model/Contents.def"
#undef CONTENT

game::ObjID User::ObjID() {
    return UserBaseData().MyObjID;
}
std::int64_t User::UserID() {
    return ObjID().Value1();
}
std::string User::UserName() {
    return UserBaseData().UserName;
}

int User::UserLevel() {
    return UserBaseData().UserLevel;
}
std::int64_t User::UserExp() {
    return ResourcePointContainer().GetAmount(EnumResourcePoint::CommanderExperiencePoint);
}
std::int64_t User::UserMaxExp() {
    return GetResourcePointCapacity(EnumResourcePoint::CommanderExperiencePoint);
}
std::int64_t User::UserHaviorPoint() {
    return ResourcePointContainer().GetAmount(EnumResourcePoint::CommanderHaviorPoint);
}
std::int64_t User::UserMaxHaviorPoint() {
    return GetResourcePointCapacity(EnumResourcePoint::CommanderHaviorPoint);
}
std::int64_t User::UserRankExp() {
    return ResourcePointContainer().GetAmount(EnumResourcePoint::RankExperiencePoint);
}

static const CommanderRow* RowOfLevel(std::int64_t level) {
    const auto& table = COMMON_COMMANDER_INFO::Instance();
    return table.GetTABLE(std::min(level, table.MaxLevel()));
}
const CommanderRow* User::CommanderQDTCurLv() {
    return RowOfLevel(UserLevel());
}
const CommanderRow* User::CommanderQDTNextLv() {
    return RowOfLevel(std::int64_t{UserLevel()} + 1);
}

int User::CastleLevel() {
    return BuildingContainer().GetBuildingHighestLevel(eBuildingKind::HEAD_QUARTER);
}

void User::SetIsleData(const proto::INFO_GAMEOBJECT& base) {
    IsleObjID = base.GameObjID();
    PosX = base.Pos_X();
    PosY = base.Pos_Y();
}
void User::SetGuildData(const proto::INFO_GUILD& guild) {
    GuildID = guild.GuildBase() ? guild.GuildBase()->GuildID() : nullptr;
}

DateTime User::GetServerCreateDateTime() {
    if (m_serverCreateDateTime == DateTime()) {
        m_serverCreateDateTime = Util::ConvertUTCSecondsToDateTime(ServerCreateTime);
    }
    return m_serverCreateDateTime;
}

}  // namespace game
