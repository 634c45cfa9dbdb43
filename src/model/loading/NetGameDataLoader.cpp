/*
 * Asks the server for the player's data and feeds the arriving groups into the model. Each
 * delivery starts a coroutine, which waits for the groups it builds on, then loads its contents
 * one by one, spread over several frames. The map of group states ties this together: an entry
 * means that a group was requested or has arrived, and its rate reaches 1 when everything in it is
 * loaded. Groups can be requested all at once or one after the other. The first failure stops
 * further requests and tells the player to restart.
 */
#include "model/loading/NetGameDataLoader.h"

#include <algorithm>

#include "core/EnumNames.h"
#include "core/PlayerMessage.h"
#include "core/QDebug.h"
#include "core/system/ZQLogger.h"
#include "core/time/IntervalChecker.h"
#include "data/shown/LocalizedText.h"
#include "model/User.h"
#include "model/loading/ContentSteps.h"
#include "net/RuntimeData.h"
#include "net/proto/INFO_BASE.h"
#include "requests/Session.h"

namespace game {

using Group = NetGameDataLoader::Group;

// The order in which groups are requested one by one, and in which the current group is searched
// for.
static constexpr Group kGroups[] = {Group::Building, Group::Inventory, Group::Mission, Group::Etc, Group::Guild};
static constexpr TimeSpan kSlice = 22ms;  // how much of a frame a group may take

void NetGameDataLoader::RequestAllNetGameData() {
    // The handles live in m_groups, so the readings are stopped before clear() drops them.
    AbortNetGameDataOnStartup();
    m_groups.clear();
    m_failedToLoad = false;
    m_failedUserContentID = EnumUserContents::__MAX;
    // All entries exist before the first data arrives, so that MustWait knows which groups are
    // still to come.
    for (const Group group : kGroups) m_groups[group] = {};
    SendHandle::SendGS_BASE_INFOEX_REQ(Group::__FINISHED, {});
}

void NetGameDataLoader::AbortNetGameDataOnStartup() {
    for (auto& [group, state] : m_groups) state.reading.stop();
}

// Progress

float NetGameDataLoader::RateOf(Group group) const {
    const auto found = m_groups.find(group);
    return found == m_groups.end() ? 0 : found->second.rate;
}
int NetGameDataLoader::GetLoaderGroupState(Group group) const {
    return m_groups.contains(group) ? static_cast<int>(RateOf(group) * 100) : -1;
}
float NetGameDataLoader::GetTotalLoadingRate() const {
    float sum = 0;
    // Every group counts for a fifth, whatever its size: two loaded groups and a third at 0.5 give
    // 2.5 / 5 = 0.5.
    for (const Group group : kGroups) sum += RateOf(group);
    return sum / std::size(kGroups);
}
Group NetGameDataLoader::GetCurrentLoaderGroup() const {
    const auto* const next = std::ranges::find_if(kGroups, [&](Group group) { return !IsLoaded(group); });
    return next == std::end(kGroups) ? Group::__FINISHED : *next;
}

// Group by group

Group NetGameDataLoader::RequestNetGameData() {
    const Group group = GetCurrentLoaderGroup();
    // The new entry keeps repeated calls from sending the same request again.
    if (group != Group::__FINISHED && !m_failedToLoad && !m_groups.contains(group)) {
        m_groups[group] = {};
        SendHandle::SendGS_BASE_INFOEX_REQ(group, ContentsOf(group));
    }
    return group;
}
void NetGameDataLoader::ResetLoaderGroup(Group group) {
    m_groups.erase(group);
    // With the failure still set, RequestNetGameData would send nothing.
    m_failedToLoad = false;
    m_failedUserContentID = EnumUserContents::__MAX;
}

// Received data

bool NetGameDataLoader::ReceiveNetGameDataOnStartup(Group group, proto::Bytes bytes) {
    if (m_groups[group].reading) return false;
    Nested<proto::INFO_BASE> data(bytes);
    // Empty bytes are a valid group without contents; only bytes that can't be read are a failure.
    if (!data && !bytes.empty()) {
        Fail(EnumUserContents::__MAX, "group " + EnumText(group));
        return true;
    }
    auto reading = run(OnNetGameDataCoroutine(group, std::move(data)));
    m_groups[group].reading = std::move(reading);
    return true;
}

// A timed task looks up its building or item, and the guild looks up the player among its members.
bool NetGameDataLoader::MustWait(Group group) const {
    const auto isOnItsWay = [&](Group other) { return m_groups.contains(other) && !IsLoaded(other); };
    // After a failure nothing waits any longer, because the failed group would never reach 1.
    if (m_failedToLoad || group == Group::Building || group == Group::Inventory) return false;
    // Only requested or arrived groups are waited for. When loading one by one, Mission comes
    // before Etc, and waiting for an Etc that nobody has requested yet would never end.
    return group == Group::Etc ? isOnItsWay(Group::Building) || isOnItsWay(Group::Inventory) : isOnItsWay(Group::Etc);
}

engine::Routine NetGameDataLoader::OnNetGameDataCoroutine(Group group, Nested<proto::INFO_BASE> data) {
    m_groups[group].rate = 0.01f;  // the data has arrived
    while (MustWait(group)) co_await engine::nextFrame();
    IntervalChecker slice(kSlice);
    const auto contents = data ? data->Contents() : proto::List<std::int32_t>();
    for (std::size_t i = 0; i < contents.size(); ++i) {
        // The time is checked between contents, so a single slow content can still take longer
        // than the slice.
        if (slice.IsTimed()) {
            co_await engine::nextFrame();
            slice.Reset(kSlice);
        }
        if (!Load(static_cast<EnumUserContents>(contents[i]), *data)) co_return;
        // After the third of four contents the rate is 0.75. A failed content leaves it below 1,
        // so the group never counts as loaded.
        m_groups[group].rate = static_cast<float>(i + 1) / static_cast<float>(contents.size());
    }
    // Matters for a group without contents, where the loop never runs.
    m_groups[group].rate = 1;
}

// Follows nested exceptions down to the innermost one, whose text names the actual cause.
static std::string CauseOf(const std::exception& failure) {
    try {
        std::rethrow_if_nested(failure);
    } catch (const std::exception& cause) {
        return CauseOf(cause);
    }
    return failure.what();
}

bool NetGameDataLoader::Load(EnumUserContents content, const proto::INFO_BASE& data) {
    const std::string name = EnumText(content);
    const auto userID = [] { return std::to_string(User::UserID()); };
    const ContentStep* const step = FindContentStep(content);
    if (!step) {
        QDebug::LogError("[Critical] Unknown NetGame Loader - {0}", name);
        // A newer server may have more contents than this client.
        const bool newer = content >= EnumUserContents::__MAX;
        ZQLogger::Error(newer ? "BASE_INFO. OnNetGameDataCoroutine" : "BASE_INFO. OnNetGameDataCoroutine No Loader",
                        {{"UserID", userID()}, {"errContentID", name}});
        // A newer content is skipped and the rest of the group still loads; a known one without a
        // step ends the group.
        if (!newer) Fail(content, name);
        return newer;
    }
    try {
        step->Load(data);
        return true;
    } catch (const std::exception& failure) {
        const std::string cause = CauseOf(failure);
        QDebug::LogError("[Critical] Fail to NetGame Loading - {0}\n{1}", name, cause);
        ZQLogger::Error("BASE_INFO. LoadUserContentsInfoAsync",
                        {{"UserID", userID()}, {"errContentID", name}, {"StackTrace", cause}});
    }
    Fail(content, name);
    return false;
}

// A later failure replaces the content id of an earlier one.
void NetGameDataLoader::Fail(EnumUserContents content, const std::string& name) {
    m_failedToLoad = true;
    m_failedUserContentID = content;
    RuntimeData::ResetRefreshConfigServerInfo();
    PlayerMessage::NoticeAndRestart(Util::Text("UI_ERROR_SYSTEM_FAILED_LOAD_SERVER_DATA") + " (" + name + ")");
}

}  // namespace game
