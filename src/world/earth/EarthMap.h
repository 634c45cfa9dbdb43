// The globe with the game's servers. It covers the stage that the player is in; Close brings the stage back.
//     EarthMap::Open();
//     if (!EarthMap::IsChanging()) EarthMap::ShowGroup(EarthMap::Next, {this, &GUI_ServerList::ShowAll});
#pragma once
#include <vector>

#include "engine/Bound.h"
#include "engine/Renderer.h"
#include "world/IWorldObjUI.h"
#include "world/effects/KeptEffect.h"

namespace game {

// A server's place on the globe.
class ServerPlate final : public IWorldObjUI {
public:
    Setting<EnumGameServerType> m_eServerType{"m_eServerType"};
    Setting<int> m_nPlateNum{"m_nPlateNum"};
    Bound<Renderer> area{"area"};  // lights up while this plate is the nearest
    std::uint64_t ServerID = 0;    // 0: the plate has no server
    ObjID OID() const override;
    void Show();
    void Light(bool isLit);
};

// One of the two globes. They take turns, and each shows another group of servers.
class EarthObj final : public Component {
public:
    void awake() override;
    void Show(bool shown);
    void ShowServers();  // of the group that is shown now
    void HideServers();
    void LookAtMyServer();
    void Drag(Vec2 degrees);                    // to the right and up, within limits
    void Spin(float speed);                     // degrees per second in the direction of the last drag; slows down
    void TurnTo(const SceneObject& plate);      // until the plate is in front, or the player drags the globe
    std::uint64_t GetLookTargetServer() const;  // of the plate that was in front last; 0 for none
    void update() override;

private:
    std::vector<ServerPlate*> Plates() const { return object().getAll<ServerPlate>(true); }
    void Turn(Vec2 degrees);
    void LightNearest();
    void LookAt(const std::vector<ServerPlate*>& plates);

    Vec2 m_turned{0, 0}, m_speed{0, 0}, m_dragged{0, 0};
    Ref<const SceneObject> m_target;
    Ref<ServerPlate> m_lit, m_looked;  // the second is the last one that was lit
    KeptEffect m_selected;
};

namespace EarthMap {
enum Direction { Previous = -1, Next = 1 };

void Open();
void Close(const Callable<void()>& then = {});
void ClearWorldMap();  // call it when the stage changes
bool IsOpen();
bool IsChanging();  // the globe of another group is moving in
void ShowGroup(Direction direction, const Callable<void()>& then = {});
EarthObj* Current();  // null while it is closed
}  // namespace EarthMap
}  // namespace game
