// Records of what the player has met on the field map: the monsters he has fought, and what happened while he was away.
#pragma once
#include <variant>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"
#include "model/base/AwayReports.h"

namespace game {
namespace proto {
struct INFO_FIRST_CONTENT;
struct INFO_FIRST_CONTENT_DESC;
struct INFO_FIRST_TIME_RECORD_SERVER_DESC;
}  // namespace proto

struct FirstContentInfo {  // fights against a monster
    void SetInfo(const proto::INFO_FIRST_CONTENT_DESC& record);

    std::int32_t WinCount = 0, LoseCount = 0, PenaltyCount = 0;
    std::int64_t WinEndTime = 0, LoseEndTime = 0;  // of the last victory and the last defeat
    std::vector<ObjID> AccRewards, UnitDead;
};
struct FirstTimeRecordServerInfo {  // a region of the map that was opened for the first time
    void SetInfo(const proto::INFO_FIRST_TIME_RECORD_SERVER_DESC& record);
    bool IsExist() const;  // on the player's server

    bool IsAllServer = false;
    std::vector<std::int64_t> lstServerID;
};

struct FirstContentsObj {
    explicit FirstContentsObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_FIRST_CONTENT& record);
    bool Expired() const;
    EnumCategory GetContentCategory() const { return ObjID::GetCategory(MyObjID); }

    const std::uint64_t MyObjID;
    std::int32_t Grade = 0;  // 0: not beaten yet
    // The type follows from the category. It is FirstContentInfo for a monster, and until a record has set it.
    std::variant<FirstContentInfo, CollectReportInfo, GuildBuildingReportInfo, MissileReportInfo, GuildTurretReportInfo,
                 FirstTimeRecordServerInfo>
        Info;
    template <class T>
    const T& Get() const {  // an empty one when Info holds another type
        static const T empty;
        const T* const info = std::get_if<T>(&Info);
        return info ? *info : empty;
    }
};

struct DATA_BASE_INFO_FIRST_TIME_CONTENTS {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_FIRST_TIME_CONTENTS;
};

class FirstContentsContainer final
    : public TContentContainer<FirstContentsContainer, FirstContentsObj, DATA_BASE_INFO_FIRST_TIME_CONTENTS> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_FIRST_CONTENT& record);

    int GetGrade(std::uint64_t contentID) const;
    bool DidFirstKill(const ObjID& target) const { return GetGrade(target.ContentID()) > 0; }
    int GetCountByCategory(EnumCategory category) const;
    std::int64_t GetMonsterDataTotalCount() const;  // the player's fights against all monsters
    std::int64_t GetAllCountSimpleReport() const;

    // The strongest monster of a type, up to a level, that the player has beaten; null: there is none.
    Ptr<const FirstContentsObj> GetLowClosestLVMonsterData(std::int64_t monsterType, std::int64_t level) const;

    // Monsters that have beaten the player while his castle's level is low. They stay until a window has told him.
    HashSet<std::uint64_t> NoticeReports;
    HashSet<std::uint64_t> ToldFirstKills;  // monsters whose first defeat the player has been told of since the start

private:
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<FirstContentsObj>& content,
                           DATA_BASE_INFO_FIRST_TIME_CONTENTS* event) override;

    Index<EnumCategory> m_byCategory{this,
                                     [](const FirstContentsObj& content) { return content.GetContentCategory(); }};
};

}  // namespace game
