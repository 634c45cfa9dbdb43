// Faults that a server makes on demand. Each is written as "KIND[:REQUEST[:VALUE]][=COUNT]".
//     error:GS_LOGIN_REQ:1005=2   refuses the next two logins with this error
//     refuse=3                    refuses the next three connections
#pragma once
#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/EnumNames.h"
#include "core/Result.h"

namespace peer {

class Faults {
public:
    struct Kind {
        std::string_view name, what;
    };
    // `isRequest` tells whether a word can stand for a request.
    Faults(std::vector<Kind> kinds, std::function<bool(std::string_view)> isRequest)
        : m_kinds(std::move(kinds)), m_isRequest(std::move(isRequest)) {}

    game::Result<> Add(std::string_view fault);
    game::Result<> AddEach(std::string_view lines);  // up to the first line that isn't a fault
    void Clear();
    // Uses up one fault of this kind that is meant for the request, or for a part of its name, and returns the fault's
    // value. None: there is no such fault.
    std::optional<int> Take(std::string_view kind, std::string_view request = {});
    template <class E>
    requires std::is_enum_v<E> std::optional<int> Take(std::string_view kind, E request) {
        return Take(kind, game::EnumName(request));
    }

private:
    struct Fault {
        std::string_view kind;
        std::string request;  // empty: any
        int value = 0, count = 1;
    };
    const std::vector<Kind> m_kinds;
    const std::function<bool(std::string_view)> m_isRequest;
    std::mutex m_mutex;
    std::vector<Fault> m_faults;
};

}  // namespace peer
