// How a call to the platform ended.
#pragma once
#include <optional>
#include <string>

#include "core/text/Json.h"

namespace game::Corvane {

struct Result {
    bool Success = false;
    std::optional<int> ErrorCode;  // also of some that succeed
    std::string ErrorMessage;
    std::string ToString() const;  // for logs, as in all records of the platform: without tokens, and who the player is

    // `error` is what the answer tells of it, in one of two ways.
    static Result Read(bool success, const Json& error) {
        if (!error.At("errorCode").IsNull())
            return {success, error.At("errorCode").To<int>(), error.At("errorType").As<std::string>()};
        if (!error.At("error_code").IsNull())
            return {success, error.At("error_code").To<int>(), error.At("error_message").As<std::string>()};
        return {.Success = success};
    }
};

}  // namespace game::Corvane
