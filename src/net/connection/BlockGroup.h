// Decides which messages a blocked account may not send. The player gets a notice instead.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <set>
#include <vector>

#include "net/ePACKET_ID.h"

namespace game {

enum class EnumNetBlockType { None, ChattingBlock, RefundBlock };

class BlockGroup {
public:
    using Notice = std::function<void()>;

    // A full block refuses all messages but the registered ones; any other block refuses only those.
    BlockGroup() = default;
    BlockGroup(bool fullBlock, Notice notice) : m_fullBlock(fullBlock), m_notice(std::move(notice)) {}

    void RegistProtocol(ePACKET_ID protocol) { m_protocols.insert(protocol); }
    void RegistMethod(ePACKET_ID protocol, Notice notice) { m_notices[protocol] = std::move(notice); }
    bool IsProtocolBlocked(ePACKET_ID protocol) const { return m_fullBlock != m_protocols.contains(protocol); }
    // Returns true when the message is refused and its notice was shown. Without a notice, a message isn't refused.
    bool RunProtocolWhenBlocked(ePACKET_ID protocol) const;

private:
    bool m_fullBlock = false;
    Notice m_notice;
    std::set<ePACKET_ID> m_protocols;
    std::map<ePACKET_ID, Notice> m_notices;  // of single messages
};

// Keeps the block groups, and the blocks that the account has right now.
class BlockGroups {
public:
    BlockGroup& CreateBlockGroup(EnumNetBlockType type, bool fullBlock, BlockGroup::Notice notice) {
        return m_groups[type] = BlockGroup(fullBlock, std::move(notice));
    }

    void AddActivatedBlock(EnumNetBlockType type, std::int64_t endTime) { m_activated.push_back({type, endTime}); }
    void ClearActivatedBlock() { m_activated.clear(); }
    bool IsBlockActivated(EnumNetBlockType type) const;
    bool RunProtocolWhenBlocked(ePACKET_ID protocol) const;  // true: the message is refused, and the notice was shown

private:
    struct ActivatedBlock {
        EnumNetBlockType type;
        std::int64_t endTime;  // seconds since 1970, server time
        bool Lasts() const;
    };

    std::map<EnumNetBlockType, BlockGroup> m_groups;
    std::vector<ActivatedBlock> m_activated;
};

}  // namespace game
