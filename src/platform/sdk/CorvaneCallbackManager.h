// The way to the platform's native side, and back. Whoever asks it hands over what is to be done with the answer, which
// comes in a later frame:
//     Ask("AuthPlugin", "Logout", [](const BaseResult& answer) { if (answer.IsSuccess()) … });
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <utility>

#include "engine/Component.h"
#include "engine/Plugin.h"
#include "platform/sdk/Result.h"

namespace game::Corvane {

struct BaseResult {
    explicit BaseResult(const Json& answer);

    int Status = 0;
    std::string Name;  // of the method that answers
    Json Data;         // null when there is none
    Result CorvaneResult;
    bool IsSuccess() const { return Status == 1; }
    // Of the data when the call has succeeded, else null or nothing.
    const Json& Member(std::string_view name) const;
    const Json::Array& Items(std::string_view name) const;
};
using CorvaneDelegate = engine::Callable<void(const BaseResult&)>;

bool IsTrue(const Json& value);  // as the native side means it: any word but "false"

class CorvaneCallbackManager final : public engine::Component {
public:
    static constexpr std::string_view PLUGIN_NAME = "CorvanePluginObject";  // of its object: the answers' address

    static CorvaneCallbackManager& Instance();
    static void describe(engine::Class<CorvaneCallbackManager>& c);

    std::string addCorvaneDelegate(CorvaneDelegate callback);  // the id that the answer is to bear
    void onComplete(std::string message);
    static void AnswerFailure(const std::string& id, const std::exception& failure);

private:
    std::map<std::string, CorvaneDelegate, std::less<>> m_delegates;
    int m_lastAsyncId = 0;
};

template <class... A>
void Ask(std::string_view plugin, std::string_view method, CorvaneDelegate callback, const A&... arguments) {
    const std::string id = CorvaneCallbackManager::Instance().addCorvaneDelegate(std::move(callback));
    try {
        engine::callPlugin(plugin, method, id, arguments...);
    } catch (const std::exception& failure) {  // who waits for the answer gets one, too
        CorvaneCallbackManager::AnswerFailure(id, failure);
    }
}

// For callers who only want to know how it ended.
using OnResult = engine::Callable<void(const Result&)>;
inline CorvaneDelegate ForResult(OnResult callback) {
    return [callback = std::move(callback)](const BaseResult& answer) { callback(answer.CorvaneResult); };
}

// The answer of all that this platform doesn't offer.
BaseResult NotSupported();

}  // namespace game::Corvane
