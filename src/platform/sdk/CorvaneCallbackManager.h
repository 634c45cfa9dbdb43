// Calls the platform's native side. The answer comes in a later frame and goes to the callback:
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
    std::string Name;  // name of the method that answers
    Json Data;         // null if there is none
    Result CorvaneResult;
    bool IsSuccess() const { return Status == 1; }
    // Members of Data. After a failed call they are null or empty.
    const Json& Member(std::string_view name) const;
    const Json::Array& Items(std::string_view name) const;
};
using CorvaneDelegate = engine::Callable<void(const BaseResult&)>;

bool IsTrue(const Json& value);  // as the native side means it: any text but "" and "false"

class CorvaneCallbackManager final : public engine::Component {
public:
    // Name of the scene object that receives the answers.
    static constexpr std::string_view PLUGIN_NAME = "CorvanePluginObject";

    static CorvaneCallbackManager& Instance();
    static void describe(engine::Class<CorvaneCallbackManager>& c);

    std::string addCorvaneDelegate(CorvaneDelegate callback);  // returns the id that the answer will have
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
    } catch (const std::exception& failure) {  // the caller still gets an answer
        CorvaneCallbackManager::AnswerFailure(id, failure);
    }
}

// For callers that only need to know how the call ended.
using OnResult = engine::Callable<void(const Result&)>;
inline CorvaneDelegate ForResult(OnResult callback) {
    return [callback = std::move(callback)](const BaseResult& answer) { callback(answer.CorvaneResult); };
}

// The answer of all functions that this platform doesn't support.
BaseResult NotSupported();

}  // namespace game::Corvane
