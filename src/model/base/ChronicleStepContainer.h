// The steps of the server's chronicle: when each begins and ends, in seconds after the chronicle's start.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
struct ChronicleRow;
namespace proto {
struct INFO_CHRONICLE_STEP;
}

struct ChronicleStepObj {
    explicit ChronicleStepObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_CHRONICLE_STEP& record);
    const ChronicleRow* qdt() const;  // null without such a row

    const std::uint64_t MyObjID;  // its kind
    std::int64_t BeginTimeSec = 0, EndTimeSec = 0;
};

struct DATA_BASE_INFO_CHRONICLE_STEP {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_CHRONICLE_STEP;
};

class ChronicleStepContainer final
    : public TContentContainer<ChronicleStepContainer, ChronicleStepObj, DATA_BASE_INFO_CHRONICLE_STEP> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_CHRONICLE_STEP& record);
};

}  // namespace game
