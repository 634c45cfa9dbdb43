// What the server forbids this account for a while: one block of each kind.
#pragma once
#include <cstdint>
#include <string>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_BLOCK;
}

struct InfoBlock {
    enum class EnumPriority { Normal, Most };

    explicit InfoBlock(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_BLOCK& record);

    std::uint64_t MyObjID;
    EnumBlockType BlockType{};
    std::string Message;                      // the reason
    std::int64_t BeginTime = 0, EndTime = 0;  // seconds since 1970, in UTC
    EnumPriority Priority() const;            // the most urgent block is shown last, so that it stays on screen
};

struct DATA_BASE_INFO_BLOCK {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_BLOCK;
    void SetCurr(const InfoBlock* block, bool isRemoved);
    Ptr<const InfoBlock> record;  // a copy of the block at the time of the event
    bool removed = false;
};

class BlockContainer final : public TDatabaseContainer<BlockContainer, InfoBlock, DATA_BASE_INFO_BLOCK> {
public:
    static std::uint64_t IDOf(EnumBlockType type);
    static std::uint64_t ExportObjID(const proto::INFO_BLOCK& record);
};

}  // namespace game
