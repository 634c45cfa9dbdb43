/*
 * Fills the account's blocks from the server's records and prepares the event that reports them.
 * The id is built from the type of block alone, so a later record of the same type refers to the
 * same block.
 */
#include "model/player/BlockContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_BLOCK.h"

namespace game {
template class TDefaultObjContainer<BlockContainer, std::uint64_t, InfoBlock, DATA_BASE_INFO_BLOCK>;

void InfoBlock::SetData(const proto::INFO_BLOCK& record) {
    Take(BlockType, record.BlockType());
    Take(Message, record.Message());
    Take(BeginTime, record.BeginTime());
    Take(EndTime, record.EndTime());
}
InfoBlock::EnumPriority InfoBlock::Priority() const {
    return BlockType == EnumBlockType::LoginBlock ? EnumPriority::Most : EnumPriority::Normal;
}

void DATA_BASE_INFO_BLOCK::SetCurr(const InfoBlock* block, bool isRemoved) {
    // The copy keeps the event's data unchanged when the container's block is updated or removed
    // later.
    record = block ? std::make_shared<const InfoBlock>(*block) : nullptr;
    removed = isRemoved;
}

std::uint64_t BlockContainer::IDOf(EnumBlockType type) {
    return ObjID::MakeContentID(EnumCategory::UserBlock, type);
}
std::uint64_t BlockContainer::ExportObjID(const proto::INFO_BLOCK& record) {
    return IDOf(static_cast<EnumBlockType>(record.BlockType()));
}

}  // namespace game
