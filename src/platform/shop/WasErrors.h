// Sorts failures of web requests by their text, for callers that treat some differently. WasCall retries after any.
#pragma once
#include <string>
#include <string_view>

namespace game {

enum class WebRequestError {
    Busy,
    TimeOut,
    BadRequest,
    HostNotFound,
    Cancelled,
    NetworkUnreachable,
    Custom,
    Undefined
};
// Undefined is what both parsers below return for a text they don't know, so an unknown failure
// counts as worth another try. BadRequest, Cancelled, NetworkUnreachable and Custom don't.
constexpr bool IsRetryable(WebRequestError error) {
    using enum WebRequestError;
    return error == Busy || error == TimeOut || error == HostNotFound || error == Undefined;
}
// Compares the whole text, including case: "Request timeout" is a TimeOut, but "Request timeout:
// 60" is Undefined. An empty text is Undefined here, unlike in ParseError.
constexpr WebRequestError ProcessNetworkError(std::string_view text) {
    if (text == "Request timeout") return WebRequestError::TimeOut;
    const bool isLost = text == "Cannot connect to destination host" || text == "Failed to receive data";
    return isLost ? WebRequestError::HostNotFound : WebRequestError::Undefined;
}
// Looks only at how the text begins, so details may follow: "400 Bad Request: no body" is still a
// BadRequest.
constexpr WebRequestError ParseError(std::string_view text) {
    // An empty text must be caught here, or it would fall through to Undefined.
    if (text.empty()) return WebRequestError::TimeOut;
    if (text.starts_with("400 Bad Request")) return WebRequestError::BadRequest;
    const bool isLost = text.starts_with("Couldn't connect to host") || text.starts_with("Resolving host timed out");
    return isLost ? WebRequestError::HostNotFound : WebRequestError::Undefined;
}

// "HttpResultCode.VersionMismatch" for "00105"; empty for an unknown code.
inline std::string GetHttpResultCode(std::string_view code) {
    struct Named {
        std::string_view code, name;
    };
    // Codes are compared as text, so the leading zeros count: "105" finds nothing, while "00105"
    // does.
    for (const Named& known : {Named{"00000", "Success"},
                               {"00101", "AccountNotFound"},
                               {"00102", "AccountPasswordMisMatch"},
                               {"00103", "AccountAlreadyExists"},
                               {"00104", "InvalidCredential"},
                               {"00105", "VersionMismatch"},
                               {"00206", "InvalidCharacterSlot"},
                               {"00207", "BadCharacterName"},
                               {"00401", "BadGameRequest"},
                               {"00903", "InvalidRequest"},
                               {"00909", "GeneralError"}}) {
        if (known.code == code) return "HttpResultCode." + std::string(known.name);
    }
    return {};
}

}  // namespace game
