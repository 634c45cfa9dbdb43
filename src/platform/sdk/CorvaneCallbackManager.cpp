/*
 * Matches calls to the native side with answers that arrive later. A callback is stored under a
 * new id, the id travels with the call, and onComplete uses it to find the callback when the JSON
 * answer comes in. The answer is unpacked into a BaseResult, which is what callbacks see. A call
 * that throws is answered through the same path by AnswerFailure, so callers need no second way of
 * handling errors.
 */
#include "platform/sdk/CorvaneCallbackManager.h"

#include "core/text/Text.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "platform/sdk/JLog.h"

namespace game::Corvane {

BaseResult::BaseResult(const Json& answer)
    : Status(answer.At("status").As<int>()), Name(answer.At("method_name").As<std::string>()) {
    const Json& result = answer.At("result");
    if (result.IsNull()) {
        // With no result, CorvaneResult is a failure with code -500, whatever the status says.
        CorvaneResult = {false, -500, "Default Error"};
    } else {
        Data = result.At("data");
        CorvaneResult = Result::Read(IsSuccess(), result.At("error"));
    }
}
const Json& BaseResult::Member(std::string_view name) const {
    // Static because a reference to it is returned and must outlive the call.
    static const Json none;
    return IsSuccess() ? Data.At(name) : none;
}
const Json::Array& BaseResult::Items(std::string_view name) const {
    static const Json::Array none;
    // A member that isn't an array gives a null pointer and thus the empty list, so callers can
    // loop without checking.
    const auto* const items = Member(name).If<Json::Array>();
    return items ? *items : none;
}

// Text is trimmed and compared in lower case: " False " is false, but "0" is true. Other values
// are converted to bool.
bool IsTrue(const Json& value) {
    const auto* const text = value.If<std::string>();
    return text ? !text->empty() && ToLower(Trim(*text)) != "false" : value.As<bool>();
}

BaseResult NotSupported() {
    const Json::Object error = {{"error_code", -699}, {"error_message", "Not Supported API"}};
    // Goes through the normal constructor, so callers handle it like a real failed call. Status 0
    // makes IsSuccess false.
    return BaseResult(Json::Object{{"status", 0}, {"result", Json::Object{{"error", error}}}});
}

CorvaneCallbackManager& CorvaneCallbackManager::Instance() {
    if (auto* const found = engine::findFirst<CorvaneCallbackManager>()) return *found;
    auto& object = *new engine::SceneObject(PLUGIN_NAME);
    object.keepOnLoad = true;
    return object.add<CorvaneCallbackManager>();
}
void CorvaneCallbackManager::describe(engine::Class<CorvaneCallbackManager>& c) {
    // AnswerFailure sends to this name too, so the two texts must stay the same.
    c.message<&CorvaneCallbackManager::onComplete>("onComplete");
}

std::string CorvaneCallbackManager::addCorvaneDelegate(CorvaneDelegate callback) {
    // Counts up before use, so the first id is "1" and no pending callback shares its id.
    std::string id = std::to_string(++m_lastAsyncId);
    m_delegates.emplace(id, std::move(callback));
    return id;
}

void CorvaneCallbackManager::AnswerFailure(const std::string& id, const std::exception& failure) {
    engine::log(std::string("Error: the platform wasn't asked: ") + failure.what());
    const Json::Object answer = {{"callback_id", id}, {"status", 0}};
    engine::answerObject(std::string(PLUGIN_NAME), "onComplete", Json(answer).Write());
}

void CorvaneCallbackManager::onComplete(std::string message) {
    const game::Result<Json> answer = Json::Parse(message);
    // Without readable JSON there is no id to look up, so the message is dropped and its callback
    // stays stored.
    if (!answer) return;
    const auto found = m_delegates.find(answer->At("callback_id").As<std::string>());
    if (found == m_delegates.end()) return JLog("Not Finded callbackId!");
    const BaseResult result(*answer);
    // Copied because the erase below destroys the stored one. Erasing before the call also means
    // that the callback can add new ones without disturbing this entry.
    const CorvaneDelegate callback = found->second;
    // The platform's own events keep coming, so their callback stays.
    const bool keep = answer->At("is_keep_callback").As<bool>() || result.Name == "SetNativeEventReceiver";
    if (!keep) m_delegates.erase(found);
    callback(result);
}

}  // namespace game::Corvane
