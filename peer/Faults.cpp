#include "Faults.h"

#include <algorithm>

#include "core/EnumNames.h"
#include "core/Number.h"
#include "core/Text.h"

namespace peer {

const std::vector<Faults::Kind> Faults::kKinds = {
    {"refuse", "connections"},
    {"close-before", "the connection, before the answer"},
    {"close-after", "the connection, after the answer"},
    {"delay", "the answer, by VALUE milliseconds"},
    {"silent", "no answer"},
    {"error", "the error VALUE instead of the answer"},
    {"short", "the answer, cut after VALUE bytes"},
    {"broken", "answers that are no messages"},
    {"system", "an announcement of the error VALUE after the answer"},
    {"refresh", "a notice after the answer that the player's data changed"},
    {"restarted", "the server seems to have started anew"},
    {"gzip-broken", "the player's data, damaged"},
    {"gzip-bomb", "the player's data, of monstrous size"},
    {"group-missing", "group VALUE of the player's data"},
    {"group-twice", "group VALUE of the player's data"},
    {"content", "an unexpected content VALUE in the player's data"},
};

game::Result<> Faults::Add(std::string_view text) {
    Fault fault;
    const auto equals = text.find('=');
    const auto parts = game::Split(text.substr(0, equals), ':');
    const auto kind = std::ranges::find(kKinds, parts[0], &Kind::name);
    if (kind == kKinds.end()) return game::Error("no such fault: ", parts[0]);
    fault.kind = kind->name;
    if (equals != text.npos) {
        const auto count = game::ParseNumber<int>(text.substr(equals + 1));
        if (!count) return game::Error("no count: ", text);
        fault.count = *count;
    }
    for (const std::string_view part : std::span(parts).subspan(1)) {
        const auto request = game::ParseEnum<game::ePACKET_ID>(part);
        const auto value = game::ParseNumber<int>(part);
        if (!request && !value) return game::Error("neither a request nor a number: ", part);
        request ? void(fault.request = request) : void(fault.value = *value);
    }
    const std::lock_guard lock(m_mutex);
    m_faults.push_back(fault);
    return {};
}

std::optional<int> Faults::Take(std::string_view kind, game::ePACKET_ID request) {
    const std::lock_guard lock(m_mutex);
    const auto found = std::ranges::find_if(m_faults, [&](const Fault& fault) {
        return fault.kind == kind && fault.count > 0 && fault.request.value_or(request) == request;
    });
    if (found == m_faults.end()) return {};
    --found->count;
    return found->value;
}

}  // namespace peer
