/*
 * Turns lines of text into faults and hands them out one use at a time. Add checks a line
 * completely before it stores the fault, and Take searches in the order of adding, so the older of
 * two matching faults is used up first.
 */
#include "peer/Faults.h"

#include <algorithm>

#include "core/text/Number.h"
#include "core/text/Text.h"

namespace peer {

game::Result<> Faults::Add(std::string_view text) {
    Fault fault;
    const auto equals = text.find('=');
    const auto parts = game::Split(text.substr(0, equals), ':');
    const auto kind = std::ranges::find(m_kinds, parts[0], &Kind::name);
    if (kind == m_kinds.end()) return game::Error("no such fault: ", parts[0]);
    // Points into m_kinds, which lives as long as the faults; the text may be gone sooner.
    fault.kind = kind->name;
    if (equals != text.npos) {
        const auto count = game::ParseNumber<int>(text.substr(equals + 1));
        if (!count) return game::Error("no count: ", text);
        fault.count = *count;
    }
    for (const std::string_view part : std::span(parts).subspan(1)) {
        const auto value = game::ParseNumber<int>(part);
        if (!value && !m_isRequest(part)) return game::Error("neither a request nor a number: ", part);
        // Numbers and requests are told apart by form, not by place: in error:GS_LOGIN_REQ:1005=2
        // the value becomes 1005.
        value ? void(fault.value = *value) : void(fault.request = part);
    }
    const std::lock_guard lock(m_mutex);
    m_faults.push_back(fault);
    return {};
}

game::Result<> Faults::AddEach(std::string_view lines) {
    for (const std::string_view line : game::SplitLines(lines)) {
        if (auto added = Add(line); !added) return added;
    }
    return {};
}

void Faults::Clear() {
    const std::lock_guard lock(m_mutex);
    m_faults.clear();
}

std::optional<int> Faults::Take(std::string_view kind, std::string_view request) {
    const std::lock_guard lock(m_mutex);
    const auto found = std::ranges::find_if(m_faults, [&](const Fault& fault) {
        // An empty request is found in any name. A fault with count 0 stays in the list but no
        // longer matches.
        return fault.kind == kind && fault.count > 0 && request.find(fault.request) != request.npos;
    });
    if (found == m_faults.end()) return {};
    --found->count;
    return found->value;
}

}  // namespace peer
