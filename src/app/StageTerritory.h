// The player's home base, to which the game returns from everywhere.
#pragma once
#include "app/Stage.h"
#include "engine/SceneObject.h"

namespace game {

class StageTerritory final : public Stage {
public:
    StageTerritory() : Stage({.IsInGame = true, .IsSupportedReconnection = true}) {}
    Routine OnEnter(Param customData) override;
    void OnExit() override;
    void OnResetAfterExit() override;

    // The parent of everything that stands in the base. Null outside of the base.
    static SceneObject* TerritoryRoot() { return s_territoryRoot; }

    // The start also calls these, while the player logs in.
    static Routine Process_LoadScene();
    static Routine DoPreLoad();

private:
    Routine Process_Cover();
    Routine Process_SetCamera();
    Routine Process_AfterLoadingResources();
    void PostStartGame();

    static inline bool s_success = false;  // whether the last loading step has worked
    static inline float s_initProgress = 0;
    static inline Ref<SceneObject> s_territoryRoot;
    static void UpdateProgress(std::string_view log);
};

}  // namespace game
