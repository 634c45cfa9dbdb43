#include "platform/patch/WebChecks.h"

#include <algorithm>

#include "core/text/Number.h"
#include "data/settings/NDataReader.h"
#include "engine/WebRequest.h"

namespace game::QPatch {

constexpr double kTimeout = 10;  // seconds
constexpr std::size_t kMaxSize = 1 << 20;

// Reads the answer's section [Header]. If a key is missing, the answer is `unreadable` or, without one, an error.
template <class T>
static engine::Routine Ask(std::string url, T (*read)(const NDataSection& header), OnSuccess<T> onSuccess,
                           OnError onError, std::optional<T> unreadable = {}) {
    engine::WebRequest request(std::move(url));
    request.timeout = kTimeout;
    request.maxSize = kMaxSize;
    co_await request.send();
    std::string why = request.error();
    std::optional<T> answer;
    if (request.ok()) {
        try {
            NDataReader reader;
            reader.LoadFrom(request.text());
            answer = read(reader["Header"]);
        } catch (const std::runtime_error& failure) {
            why = failure.what();
            answer = std::move(unreadable);
        }
    }
    if (answer) co_return onSuccess(*answer);
    if (onError) onError(why);
}

engine::Routine IsNeedBundlePatch(std::string root, std::string version, OnSuccess<bool> onSuccess, OnError onError) {
    std::erase(version, '.');
    const auto local = ParseNumber<int>(version);
    if (!local) {
        if (onError) onError("no version: " + version);
        co_return;
    }
    co_await Ask<int>(
        root + "/apk/final.client.version.txt",
        [](const NDataSection& header) { return header.ReadKeyData<int>("bundleversion"); },
        [&](int newest) { onSuccess(*local < newest); }, onError, 0);
}

engine::Routine CheckIPAMode(std::string root, std::string bundleVersion, OnSuccess<IPAMode> onSuccess,
                             OnError onError) {
    return Ask<IPAMode>(
        root + "/ipa/" + bundleVersion + "/IPAMode.txt",
        [](const NDataSection& header) {
            return header.ReadKeyData<bool>("publicMode") ? IPAMode::LIVE : IPAMode::REVIEW;
        },
        std::move(onSuccess), std::move(onError), IPAMode::DEFAULT);
}

engine::Routine LoadURLInfo(std::string location, OnSuccess<URLInfo> onSuccess, OnError onError) {
    return Ask<URLInfo>(
        location + "/urlinfo.txt",
        [](const NDataSection& header) {
            return URLInfo{header["portrait"].str, header["replay"].str, header["web"].str};
        },
        std::move(onSuccess), std::move(onError));
}

engine::Routine GetContentLengthURL(std::string url, OnSuccess<int> onSuccess, OnError onError) {
    engine::WebRequest request(std::move(url), "HEAD");
    request.timeout = kTimeout;
    co_await request.send();
    if (request.ok()) co_return onSuccess(ParseNumber<int>(request.header("Content-Length")).value_or(-1));
    if (onError) onError(request.error());
}

}  // namespace game::QPatch
