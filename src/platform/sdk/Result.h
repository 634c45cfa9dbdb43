// How a call to the platform ended.
#pragma once
#include <optional>
#include <string>

#include "core/text/Json.h"

namespace game::Corvane {

struct Result {
    bool Success = false;
    std::optional<int> ErrorCode;  // some successful calls have one, too
    std::string ErrorMessage;
    // For logs. As in all records of the platform, tokens are left out, and so is who the player is.
    std::string ToString() const;

    // `error` is the part of the answer that describes the error, in one of two forms.
    static Result Read(bool success, const Json& error) {
        if (!error.At("errorCode").IsNull())
            return {success, error.At("errorCode").To<int>(), error.At("errorType").As<std::string>()};
        if (!error.At("error_code").IsNull())
            return {success, error.At("error_code").To<int>(), error.At("error_message").As<std::string>()};
        return {.Success = success};
    }
};

}  // namespace game::Corvane
