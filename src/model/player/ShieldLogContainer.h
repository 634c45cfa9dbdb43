// When the player was protected, and by what. The protection itself is a timed task.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_SHIELD_LOG;
}

struct ShieldLogObj {
    explicit ShieldLogObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_SHIELD_LOG& record);

    const std::uint64_t MyObjID;
    std::int64_t nShieldKIND = 0;                                        // kind of the shield item
    std::int64_t nBeginTimeSec = 0, nEndTimeSec = 0, nIntervalTime = 0;  // all in seconds; the first two since 1970
    std::int64_t nTaskID = 0;
    std::int16_t nSubType = 0;  // an EnumShieldType
};

struct DATA_BASE_INFO_USER_SHIELD_LOG {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_USER_SHIELD_LOG;
    void SetPrev(const ShieldLogObj* log) { isNewData = !log; }
    void Add(std::uint64_t id, bool) { UpdatedID = id; }

    std::uint64_t UpdatedID = 0;  // of the last change in a batch
    bool isNewData = false;
};

class ShieldLogContainer final
    : public TDatabaseContainer<ShieldLogContainer, ShieldLogObj, DATA_BASE_INFO_USER_SHIELD_LOG> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_SHIELD_LOG& record);
    Ptr<const ShieldLogObj> RecentLog() const;  // the one that began last; null: there is none
};

}  // namespace game
