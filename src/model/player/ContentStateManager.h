// Which features the server has switched on. States whose names end in OFF switch a feature off instead.
//     if (!Global::ContentStateManager().GetContentStateActive(EnumContentState::GLOBAL_PVP)) return;
#pragma once
#include <cstdint>
#include <vector>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_CONTENTSTATE;
}

struct ContentStateObj {
    explicit ContentStateObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_CONTENTSTATE&) {}  // a state is on as long as its object exists

    const std::uint64_t MyObjID;  // an EnumContentState
};

struct DATA_BASE_INFO_CONTENTSTATE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_CONTENTSTATE;
    std::vector<EnumContentState> ChanegedIDs;  // switched on or off
};

class ContentStateManager final
    : public TContentContainer<ContentStateManager, ContentStateObj, DATA_BASE_INFO_CONTENTSTATE> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_CONTENTSTATE& record);
    bool GetContentStateActive(EnumContentState state) const { return Contains(static_cast<std::uint64_t>(state)); }

private:
    bool ValidateID(const std::uint64_t& id) const override;
    void OnPreProcessData(const std::uint64_t& id, DATA_BASE_INFO_CONTENTSTATE* event) override;
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<ContentStateObj>& state,
                           DATA_BASE_INFO_CONTENTSTATE* event) override;

    bool m_prevState = false;
};

}  // namespace game
