// Passes server messages and game events on to its open displays, the topmost first.
#pragma once
#include <string_view>

#include "core/EnumsFwd.h"
#include "core/events/EventHandlerBase.h"
#include "core/events/EventParam.h"
#include "net/ePACKET_ID.h"
#include "ui/system/GUIManagerBase.h"

namespace game {

class GUIDisplay;
enum class eControlEventType { Unassigned, PlaySFX, OnClick, OnSubmit, OnChange, OnFinish };
struct IPACKET_ERROR;

class GUIManager : public GUIManagerBase {
public:
    static constexpr int CONST_MANAGER_TOTAL_COUNT_BIT = 3;
    using GUIManagerBase::GUIManagerBase;

    void NotifyGamePacketReceived(ePACKET_ID protocol, const void* packet, const IPACKET_ERROR* error);
    void NotifyGameEventDispatched(std::string_view eventID, const EventParam& param);
    void NotifyGameEventUpdated(const EventIDs& eventIDs);
    void NotifyFromDisplayControl(GUIDisplay& display, Component& control, eControlEventType eventType) {
        OnDisplayControlEvent(display, control, eventType);
    }

protected:
    virtual void OnDispatchGameEvent(std::string_view /*eventID*/, const EventParam& /*param*/) {}
    virtual void OnUpdateGameEvent(const EventIDs& /*eventIDs*/) {}
    virtual void OnDisplayControlEvent(GUIDisplay& /*display*/, Component& /*control*/, eControlEventType) {}

private:
    template <class Call>
    void TellDisplays(const Call& call);
};

// Windows and popups.
class MainGUIManager final : public GUIManager {
public:
    enum eGUIDisplayLayer { Lowest, Background, Window, OverWindow, Popup, OverPopup, Hover, TopMost };
    MainGUIManager() : GUIManager({CONST_MANAGER_TOTAL_COUNT_BIT, 3, 4, 2}) {}
    int ManagerID() const override { return 2; }

protected:
    std::vector<int> ReturnRegisteredDisplayLayerIDs() const override;
};

// Message boxes, loading screens and everything else that must lie above all other displays.
class SystemGUIManager final : public GUIManager {
public:
    enum eGUIDisplayLayer { Lowest = 0, MessageBox = 4, Loading = 5, SystemMessageBox = 7, Debug = 13 };
    SystemGUIManager() : GUIManager({CONST_MANAGER_TOTAL_COUNT_BIT, 4, 3, 2}) {}
    int ManagerID() const override { return 3; }

protected:
    std::vector<int> ReturnRegisteredDisplayLayerIDs() const override;
    void OnPreLoop() override;  // shows the next message boxes and toasts
};

}  // namespace game
