// What floats over objects of the world, for their views: plates, bubbles, icons and the menu of orders.
// WorldGUIManager answers, and can more.
//     if (WorldPlates* const plates = WorldPlates::Instance()) plates->OpenHUD<GUI_HUDTimedTaskPlate>(this, {…});
#pragma once
#include <concepts>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/ClassTable.h"
#include "world/IWorldObjUI.h"
#include "world/WorldObjectManager.h"

namespace game {

class Param;

struct HUDOptions {
    std::string_view id = {};   // of another template than the class's own
    bool duplicatable = false;  // even if the object has one of this class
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

    // An object's second one of a class is the first, refreshed. Null without an object.
    template <class D>
    D* OpenHUD(WorldTarget target, typename D::PARAM param, const HUDOptions& options = {}) {
        return OpenHUD<D>(target, Param(std::move(param)), options);
    }
    template <class D, std::same_as<Param> P = Param>
    D* OpenHUD(WorldTarget target, const P& param = {}, const HUDOptions& options = {}) {
        if (!target) return nullptr;
        static const std::string own = engine::plainName(typeid(D));
        const std::string_view id = options.id.empty() ? std::string_view(own) : options.id;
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
    // What a view says of each of its plates whenever it refreshes.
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

    virtual void RefreshLookup() = 0;  // all turn to the camera
    virtual void RefreshHUDs() = 0;

protected:
    ~WorldPlates() = default;
    virtual engine::Component* MakeHUD(std::string_view id) = 0;  // a closed one; null: no such template
};

}  // namespace game
