// What a blocked account may not send. The player gets a notice instead.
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

    // A full block refuses everything but the registered messages, another one only these.
    BlockGroup() = default;
    BlockGroup(bool fullBlock, Notice notice) : m_fullBlock(fullBlock), m_notice(std::move(notice)) {}

    void RegistProtocol(ePACKET_ID protocol) { m_protocols.insert(protocol); }
    void RegistMethod(ePACKET_ID protocol, Notice notice) { m_notices[protocol] = std::move(notice); }
    bool IsProtocolBlocked(ePACKET_ID protocol) const { return m_fullBlock != m_protocols.contains(protocol); }
    bool RunProtocolWhenBlocked(ePACKET_ID protocol) const;  // false also when there is no notice: then it may leave

private:
    bool m_fullBlock = false;
    Notice m_notice;
    std::set<ePACKET_ID> m_protocols;
    std::map<ePACKET_ID, Notice> m_notices;  // of single messages
};

// The groups, and the blocks that the account has right now.
class BlockGroups {
public:
    BlockGroup& CreateBlockGroup(EnumNetBlockType type, bool fullBlock, BlockGroup::Notice notice) {
        return m_groups[type] = BlockGroup(fullBlock, std::move(notice));
    }

    void AddActivatedBlock(EnumNetBlockType type, std::int64_t endTime) { m_activated.push_back({type, endTime}); }
    void ClearActivatedBlock() { m_activated.clear(); }
    bool IsBlockActivated(EnumNetBlockType type) const;
    bool RunProtocolWhenBlocked(ePACKET_ID protocol) const;  // true: it is refused, and the notice was shown

private:
    struct ActivatedBlock {
        EnumNetBlockType type;
        std::int64_t endTime;  // seconds of the server's calendar
        bool Lasts() const;
    };

    std::map<EnumNetBlockType, BlockGroup> m_groups;
    std::vector<ActivatedBlock> m_activated;
};

}  // namespace game
