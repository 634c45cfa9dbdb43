// What the player has met on the field map: which monsters he has beaten and how, and what happened while he was away.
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
    std::int64_t WinEndTime = 0, LoseEndTime = 0;  // of the last one
    std::vector<ObjID> AccRewards, UnitDead;
};
struct FirstTimeRecordServerInfo {  // a region of the map that was opened for the first time
    void SetInfo(const proto::INFO_FIRST_TIME_RECORD_SERVER_DESC& record);
    bool IsExist() const;  // on the server that he plays on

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
    // By its category; that of a monster, or what no record has told yet, is the first.
    std::variant<FirstContentInfo, CollectReportInfo, GuildBuildingReportInfo, MissileReportInfo, GuildTurretReportInfo,
                 FirstTimeRecordServerInfo>
        Info;
    template <class T>
    const T& Get() const {  // an empty one when there is no such thing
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
    std::int64_t GetMonsterDataTotalCount() const;  // his fights against all of them
    std::int64_t GetAllCountSimpleReport() const;

    // The strongest monster of a type that he has beaten, up to a level; null when there is none.
    Ptr<const FirstContentsObj> GetLowClosestLVMonsterData(std::int64_t monsterType, std::int64_t level) const;

    // Monsters that beat him while he still learns. They stay until a window has told him.
    HashSet<std::uint64_t> NoticeReports;

private:
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<FirstContentsObj>& content,
                           DATA_BASE_INFO_FIRST_TIME_CONTENTS* event) override;

    Index<EnumCategory> m_byCategory{this,
                                     [](const FirstContentsObj& content) { return content.GetContentCategory(); }};
};

}  // namespace game
