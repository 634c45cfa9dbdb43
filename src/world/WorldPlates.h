// Opens and closes what floats over objects of the world: plates, bubbles, icons and the menu of orders. A view names a
// plate by the struct that it fills in (Plates.h). WorldGUIManager does the work, and offers more.
//     WorldPlates* const plates = WorldPlates::Instance();
//     if (plates) plates->Open(this, Plate::TimedTask{.timedTaskID = task});
#pragma once
#include <concepts>
#include <optional>
#include <string_view>
#include <vector>

#include "core/Param.h"
#include "world/IWorldObjUI.h"
#include "world/Plates.h"
#include "world/WorldObjectManager.h"

namespace engine {
class Camera;
}

namespace game {

struct HUDOptions {
    std::string_view id = {};   // of another template than the class's own
    bool duplicatable = false;  // opens another one even if the object has one of this class
};

template <class P>
concept PlateData = requires {
    std::string_view(P::kClass);
};

// An object of the world, or the id of one.
class WorldTarget {
public:
    WorldTarget(IWorldObjUI* object) : m_object(object) {}
    WorldTarget(const ObjID& id) : m_object(WorldObjectManager::FindWorldObject(id)) {}
    explicit operator bool() const { return m_object; }
    IWorldObjUI* operator->() const { return m_object; }
    IWorldObjUI& operator*() const { return *m_object; }

private:
    IWorldObjUI* m_object;
};

class WorldPlates {
public:
    static WorldPlates* Instance();  // null when there is no scene

    // Opens a plate, or refreshes the one of this kind that the object already has. Does nothing without an object.
    template <PlateData P>
    void Open(WorldTarget target, const P& plate) {
        if (target) OpenPlate(*target, P::kClass, Param(plate));
    }
    template <PlateData P>
    void Close(WorldTarget target) {
        if (target) ClosePlate(*target, P::kClass);
    }
    // Opens, refreshes or closes a plate. Views call this for each of their plates whenever they refresh.
    template <PlateData P>
    void Keep(WorldTarget target, bool wanted, const P& plate) {
        wanted ? Open(target, plate) : Close<P>(target);
    }
    template <PlateData P>
    void Keep(WorldTarget target, const std::optional<P>& plate) {
        plate ? Open(target, *plate) : Close<P>(target);
    }
    template <PlateData P>
    const engine::Component* Find(WorldTarget target) const {  // null unless it is open
        return target ? FindPlate(*target, P::kClass) : nullptr;
    }

    // The same for callers that know a plate's class, and call its methods. Without an object these return null.
    template <class D>
    D* OpenHUD(WorldTarget target, typename D::PARAM param, const HUDOptions& options = {}) {
        return OpenHUD<D>(target, Param(std::move(param)), options);
    }
    template <class D, std::same_as<Param> P = Param>
    D* OpenHUD(WorldTarget target, const P& param = {}, const HUDOptions& options = {}) {
        if (!target) return nullptr;
        const std::string_view id = options.id.empty() ? std::string_view(DisplayID<D>()) : options.id;
        if (D* open = options.duplicatable ? nullptr : FindHUD<D>(target)) {
            if (options.id.empty() || open->PrefabID() == id) open->Refresh(param);
            return open;
        }
        D* const display = dynamic_cast<D*>(MakeHUD(id));
        if (display) display->OpenOver(*target, param);
        return display;
    }
    template <class D>
    D* FindHUD(WorldTarget target) const {
        if (!target) return nullptr;
        for (const auto& hud : target->HUDs()) {
            D* found = dynamic_cast<D*>(hud.get());
            if (found && found->IsOpened()) return found;
        }
        return nullptr;
    }
    template <class D>
    void CloseHUD(WorldTarget target) {
        if (D* open = FindHUD<D>(target)) open->Close();
    }
    template <class D>
    D* KeepHUD(WorldTarget target, bool wanted, typename D::PARAM param) {
        return KeepHUD<D>(target, wanted, Param(std::move(param)));
    }
    template <class D, std::same_as<Param> P = Param>
    D* KeepHUD(WorldTarget target, bool wanted, const P& param = {}) {
        if (wanted) return OpenHUD<D>(target, param);
        CloseHUD<D>(target);
        return nullptr;
    }

    // The orders that the player can give to an object. One menu is open at a time.
    virtual void OpenTerritoryObjectMenu(WorldTarget target, const std::vector<eWorldObjectOrder>& orders) = 0;
    virtual void CloseTerritoryObjectMenu() = 0;
    virtual void OpenFieldObjectMenu(WorldTarget target, const std::vector<eWorldObjectOrder>& orders) = 0;
    virtual void CloseFieldObjectMenu() = 0;
    virtual bool IsOpenedWorldObjectMenu(const ObjID& owner) const = 0;

    virtual void RefreshLookup() = 0;  // turns all plates to the camera
    virtual void RefreshHUDs() = 0;
    virtual void SetCamera(engine::Camera* camera) = 0;   // the camera that draws the plates; null: none does
    virtual void MakeWayForMap(bool isOpen) = 0;          // hides the plates while a map covers the stage
    virtual void SetAllianceScreenOpen(bool isOpen) = 0;  // some plates are hidden then, too

protected:
    ~WorldPlates() = default;
    virtual engine::Component* MakeHUD(std::string_view id) = 0;  // a plate that isn't open yet; null: no such template
    virtual void OpenPlate(IWorldObjUI& object, std::string_view name, const Param& param) = 0;
    virtual void ClosePlate(const IWorldObjUI& object, std::string_view name) = 0;
    virtual const engine::Component* FindPlate(const IWorldObjUI& object, std::string_view name) const = 0;
};

}  // namespace game
