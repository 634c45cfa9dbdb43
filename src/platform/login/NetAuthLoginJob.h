// Logs the player in with the server that knows all accounts. Its answer names the player's game server and its key.
//     NetAuthLoginJob::Connect(Util::GetAuthURL(), accountID, accountPW, 3, {this, &NetGameConnector::OnCompleted});
#pragma once
#include <cstdint>
#include <string>

#include "core/jobs/SingleJob.h"
#include "engine/Callable.h"

namespace game {

class Json;
namespace proto {
enum class Error : std::int32_t;
}

class NetAuthLoginJob final : public SingleJob {
public:
    static constexpr int DEFAULT_RETRY_LIMIT_COUNT = 3;
    static constexpr int DEFAULT_TIMEOUT = 5;  // seconds for the first try; later ones get more

    // `resultData` is the server's answer; null if there was none.
    using AuthConnectCompleted = engine::Callable<void(proto::Error result, const Json& resultData)>;

    static void Connect(const std::string& url, const std::string& accountID, const std::string& accountPW,
                        int limitedCountOfConnect, AuthConnectCompleted fnCompleted);

    engine::Routine OnExecute(Ptr<JobParams> param) override;
};

}  // namespace game
