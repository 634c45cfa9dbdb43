// Fills the model when the player enters the game. The server sends the player's data in five groups, in any order.
// Each group names the contents that it holds, and ContentSteps.cpp lists how each content is loaded.
//     auto& loader = NetGameDataLoader::Instance();
//     loader.RequestAllNetGameData();
//     while (!loader.IsLoadedAll() && !loader.FailedToLoad()) co_await engine::nextFrame();
#pragma once
#include <cstdint>
#include <map>
#include <string>

#include "core/TMonoSingleton.h"
#include "net/messages/LoaderGroup.h"
#include "net/messages/Nested.h"

namespace game {
namespace proto {
struct INFO_BASE;
}

class NetGameDataLoader final : public TMonoSingleton<NetGameDataLoader> {
public:
    using Group = eLoaderGroup::ENUM;

    void RequestAllNetGameData();  // starts over, whatever is left of an earlier entry
    // Reads a group's packed data. False while earlier data of the same group is being read: the new data is ignored.
    bool ReceiveNetGameDataOnStartup(Group group, proto::Bytes data);
    void AbortNetGameDataOnStartup();  // keeps what has been read

    bool IsLoaded(Group group) const { return RateOf(group) >= 1; }
    bool IsLoadedAll() const { return GetCurrentLoaderGroup() == Group::__FINISHED; }
    int GetLoaderGroupState(Group group) const;  // in percent; -1: not asked for
    float GetTotalLoadingRate() const;           // up to 1

    // The player has been told of the failure, and has to start the game again.
    bool FailedToLoad() const { return m_failedToLoad; }
    EnumUserContents FailedUserContentID() const { return m_failedUserContentID; }  // __MAX: a group could not be read

    // Loads one group after the other: call this repeatedly, and it requests the next group when one is done. Returns
    // the group in progress, and __FINISHED at the end.
    Group RequestNetGameData();
    void ResetLoaderGroup(Group group);   // so that it can be requested again
    Group GetCurrentLoaderGroup() const;  // the first that isn't loaded

private:
    struct GroupState {
        float rate = 0;
        engine::RoutineHandle reading = {};
    };

    float RateOf(Group group) const;
    bool MustWait(Group group) const;
    engine::Routine OnNetGameDataCoroutine(Group group, Nested<proto::INFO_BASE> data);
    bool Load(EnumUserContents content, const proto::INFO_BASE& data);
    void Fail(EnumUserContents content, const std::string& name);

    std::map<Group, GroupState> m_groups;  // groups that were requested, or that arrived without a request
    bool m_failedToLoad = false;
    EnumUserContents m_failedUserContentID = EnumUserContents::__MAX;
};

}  // namespace game
