// Faults that a server makes when it is told to: "KIND[:REQUEST[:VALUE]][=COUNT]".
//     error:GS_LOGIN_REQ:1005=2   refuses the next two logins with that error
//     refuse=3                    the next three connections
#pragma once
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Result.h"
#include "net/ePACKET_ID.h"

namespace peer {

class Faults {
public:
    struct Kind {
        std::string_view name, what;
    };
    static const std::vector<Kind> kKinds;

    game::Result<> Add(std::string_view fault);
    // The value of the next one that is meant for this request; each counts once.
    std::optional<int> Take(std::string_view kind, game::ePACKET_ID request = game::ePACKET_ID::ID_HTTP);

private:
    struct Fault {
        std::string_view kind;
        std::optional<game::ePACKET_ID> request;  // none: any
        int value = 0, count = 1;
    };
    std::mutex m_mutex;
    std::vector<Fault> m_faults;
};

}  // namespace peer
