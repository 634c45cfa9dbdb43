// One call to the web application server, which provides what the game's own server doesn't: most of the shop.
//     WasCall<CurCoinResponse> call("CurCoin", CurCoinRequest{});
//     co_await call.Send();
//     if (!call) co_return;  // no answer, an unreadable one, or its ResultCode isn't 0
//     PaymentManager::UpdateGemCount(call->CurCoin);
// It is tried five times. Nothing is sent while the player is on another server. Answers are structs from `records/`.
#pragma once
#include <optional>
#include <stdexcept>

#include "engine/Routine.h"
#include "platform/shop/WasRecord.h"

namespace game {

// Anyone: nobody has logged in yet, so the request doesn't name the player. Unnamed: the request is sent as it is, also
// while the player is on another server.
enum class WasCaller { Player, Anyone, Unnamed };

class WasCallBase {
public:
    virtual ~WasCallBase() = default;
    engine::Routine Send();
    const std::string& Why() const { return m_why; }  // why the call has failed, for the log

protected:
    explicit WasCallBase(std::string api, WasCaller caller = WasCaller::Player)
        : m_api(std::move(api)), m_caller(caller) {}
    static void Fill(WasRequest& request, WasCaller caller);
    static bool UseBson();
    void SetJson(Json record, std::string_view type);

    std::string m_api, m_body, m_why;
    WasCaller m_caller;
    bool m_isPacked = false;

private:
    virtual Result<> Read(const Json& answer) = 0;
};

template <class Answer>
class WasCall final : public WasCallBase {
public:
    template <class Record>
    WasCall(std::string api, Record request, WasCaller caller = WasCaller::Player)
        : WasCallBase(std::move(api), caller) {
        Fill(request, caller);
        if constexpr (requires { Record::kJsonType; }) {  // the server has another class for JSON
            SetJson(ToJson(request), Record::kJsonType);
        } else {
            SetJson(ToJson(request), engine::plainName(typeid(Record)));
        }
    }
    // Some calls also have a shorter, binary form. The server says which form it wants.
    template <class Record>
    static WasCall Packed(const std::string& api, Record request) {
        if (!UseBson()) return WasCall("Json" + api, std::move(request));
        WasCall call(api);
        Fill(request, WasCaller::Player);
        call.m_body = ToNumberedJson(request).WriteMessagePack();
        call.m_isPacked = true;
        return call;
    }

    explicit operator bool() const { return m_answer && m_answer->ResultCode == ErrorCode::Success; }
    bool HasAnswer() const { return m_answer.has_value(); }  // whatever its ResultCode
    const Answer& operator*() const { return m_answer.value(); }
    const Answer* operator->() const { return &**this; }

private:
    explicit WasCall(std::string api) : WasCallBase(std::move(api)) {}
    Result<> Read(const Json& json) override {
        Answer answer;
        const Result<> read = ReadJson(json, answer);
        if (read) m_answer = std::move(answer);
        return read;
    }

    std::optional<Answer> m_answer;
};

}  // namespace game
