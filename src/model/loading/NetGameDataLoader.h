// Fills the model when the player enters the game. The server sends his data in five groups, which come in any order;
// each tells which contents it holds, and ContentSteps.cpp lists what becomes of them.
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

    void RequestAllNetGameData();  // from the beginning, whatever is left of an earlier entry
    // The packed data of a group. False while the one before it is still being read: then this one is left out.
    bool ReceiveNetGameDataOnStartup(Group group, proto::Bytes data);
    void AbortNetGameDataOnStartup();  // leaves what has been read

    bool IsLoaded(Group group) const { return RateOf(group) >= 1; }
    bool IsLoadedAll() const { return GetCurrentLoaderGroup() == Group::__FINISHED; }
    int GetLoaderGroupState(Group group) const;  // in percent; -1: not asked for
    float GetTotalLoadingRate() const;           // up to 1

    // The player has been told, and has to start again.
    bool FailedToLoad() const { return m_failedToLoad; }
    EnumUserContents FailedUserContentID() const { return m_failedUserContentID; }  // __MAX: a group could not be read

    // One group after the other: called again and again, it asks for the next one when one is done. It returns the
    // group in progress, and __FINISHED at the end.
    Group RequestNetGameData();
    void ResetLoaderGroup(Group group);   // to ask for it once more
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

    std::map<Group, GroupState> m_groups;  // those asked for, and what came unasked
    bool m_failedToLoad = false;
    EnumUserContents m_failedUserContentID = EnumUserContents::__MAX;
};

}  // namespace game
