// The implementation of TDefaultObjContainer. Each container compiles it once, by a line in its own .cpp:
//     template class TDefaultObjContainer<BookMarkContainer, ObjID, BookMarkObj, DATA_BASE_INFO_BOOKMARK>;
#pragma once
#include <string>
#include <utility>

#include "core/events/GameEventHandler.h"
#include "core/objects/TDefaultObjContainer.h"
#include "engine/Log.h"

namespace game {

template <class Self, class Key, class Obj, class Event>
Ptr<Self> TDefaultObjContainer<Self, Key, Obj, Event>::New() {
    return std::make_shared<Self>();
}

template <class Self, class Key, class Obj, class Event>
Ptr<const Obj> TDefaultObjContainer<Self, Key, Obj, Event>::GetData(const Key& id) const {
    const auto found = m_repository.find(id);
    return found == m_repository.end() ? nullptr : found->second;
}

template <class Self, class Key, class Obj, class Event>
bool TDefaultObjContainer<Self, Key, Obj, Event>::IsRefused() const {
    if (IsWorkingNow())
        engine::log("Error: " + engine::plainName(typeid(Self)) + " is asked to change while it changes");
    return IsWorkingNow();
}

template <class Self, class Key, class Obj, class Event>
void TDefaultObjContainer<Self, Key, Obj, Event>::ForgetLast() {
    m_lastHandled.clear();
    for (auto& objects : m_lastHandledObjs) objects.clear();
}

template <class Self, class Key, class Obj, class Event>
bool TDefaultObjContainer<Self, Key, Obj, Event>::BeginTaking(eObjContainerMethod method, const std::type_info& type,
                                                              bool nothing, const Feedback& feedback) {
    if (IsRefused()) return false;
    if (method == eObjContainerMethod::Set) {
        ForgetAll();
    } else if (nothing || (method == eObjContainerMethod::Update && m_repository.empty())) {
        ForgetLast();
        return false;
    }
    m_inputDataType = &type;
    PreWork(method, feedback);
    return true;
}

template <class Self, class Key, class Obj, class Event>
void TDefaultObjContainer<Self, Key, Obj, Event>::TakeRecord(const AnyRecord& record) {
    Key id{};
    Guard(id, [&] {
        id = record.ExportObjID();
        if (!PreProcess(id)) return;
        m_stale.erase(id);
        Ptr<Obj> object = Stored(id);
        const eObjState state = object ? eObjState::Updated : eObjState::Added;
        if (m_workingMethodType == (object ? eObjContainerMethod::Insert : eObjContainerMethod::Update)) {
            return PostProcess(eObjState::None, id, object);
        }
        if (!object) object = record.CreateBaseObj(id);
        if (!object) return PostProcess(eObjState::None, id, nullptr);
        record.SetDataOf(*object);
        Keep(state, id, object);
    });
}

template <class Self, class Key, class Obj, class Event>
void TDefaultObjContainer<Self, Key, Obj, Event>::EndTaking() {
    // After a failure, Refresh would also remove objects whose records could not be read.
    if (m_workingMethodType == eObjContainerMethod::Refresh && m_failures == 0) {
        for (const Key& id : IDsWhere([&](const Key&id, const Obj&) { return !m_lastHandled.contains(id); })) {
            RemoveInternal(id);
        }
    }
    PostWork();
}

template <class Self, class Key, class Obj, class Event>
int TDefaultObjContainer<Self, Key, Obj, Event>::Work(eObjContainerMethod method, const std::vector<Key>& ids,
                                                      const std::function<void(Obj&)>& change,
                                                      const Feedback& feedback) {
    if (IsRefused()) return 0;
    if (ids.empty() || m_repository.empty()) {
        ForgetLast();
        return 0;
    }
    PreWork(method, feedback);
    for (const Key& id : ids) {
        if (method != eObjContainerMethod::Modify) {
            RemoveInternal(id);
            continue;
        }
        Guard(id, [&] {
            if (!PreProcess(id)) return;
            const Ptr<Obj> object = Stored(id);
            if (!object) return PostProcess(eObjState::None, id, nullptr);
            change(*object);
            Keep(eObjState::Updated, id, object);
        });
    }
    PostWork();
    return static_cast<int>(m_lastHandled.size());
}

template <class Self, class Key, class Obj, class Event>
int TDefaultObjContainer<Self, Key, Obj, Event>::Verify(const Feedback& feedback) {
    const auto expired = IDsWhere([&](const Key&, const Obj& object) { return !VerifyData(object); });
    return Work(eObjContainerMethod::Verify, expired, {}, feedback);
}

template <class Self, class Key, class Obj, class Event>
int TDefaultObjContainer<Self, Key, Obj, Event>::Clear(eFollowProcess follow, const Feedback& feedback) {
    if (m_repository.empty() || IsRefused()) return 0;
    const auto all = IDsWhere([](const Key&, const Obj&) { return true; });
    PreWork(eObjContainerMethod::Clear, feedback);
    if (follow == eFollowProcess::Yes) {
        for (const Key& id : all) RemoveInternal(id);
    }
    ForgetAll();
    PostWork();
    return static_cast<int>(all.size());
}

template <class Self, class Key, class Obj, class Event>
void TDefaultObjContainer<Self, Key, Obj, Event>::MarkStale() {
    for (const auto& [id, object] : m_repository) m_stale.insert(id);
}
template <class Self, class Key, class Obj, class Event>
int TDefaultObjContainer<Self, Key, Obj, Event>::RemoveStale(const std::function<bool(const Obj&)>& wanted) {
    const auto gone =
        IDsWhere([&](const Key& id, const Obj& object) { return m_stale.contains(id) && (!wanted || wanted(object)); });
    int removed = 0;
    LockGameEvent([&] { removed = Remove(gone); });
    for (const Key& id : gone) m_stale.erase(id);
    return removed;
}

template <class Self, class Key, class Obj, class Event>
void TDefaultObjContainer<Self, Key, Obj, Event>::PreWork(eObjContainerMethod method, const Feedback& feedback) {
    m_workingMethodType = method;
    m_feedback = feedback;
    m_failures = 0;
    ForgetLast();
    m_event.reset();
    Guard({}, [&] {
        if (this->LockedDispatchEvent()) return;
        if (auto event = CreateDispatchEvent()) m_event = std::make_unique<Event>(std::move(*event));
    });
    Guard({}, [&] { OnPreWork(method); });
}

template <class Self, class Key, class Obj, class Event>
void TDefaultObjContainer<Self, Key, Obj, Event>::PostWork() {
    Guard({}, [&] { OnPostWork(m_workingMethodType); });
    Guard({}, [&] {
        const bool changed = AfterChangedSomething() || m_workingMethodType == eObjContainerMethod::Clear;
        if (!changed || !m_event || !AllowDispatchEvent(*m_event)) return;
        GameEventHandler::Instance().InvokeDispatchedEvent(*m_event);
    });
    GameEventHandler::Instance().AddUpdatedEvent(DefaultEventID());
    m_feedback = nullptr;
    m_inputDataType = nullptr;
    m_workingMethodType = eObjContainerMethod::Unknown;
}

// When a step throws for one object, the others aren't affected, and the batch still ends properly.
template <class Self, class Key, class Obj, class Event>
template <class Step>
void TDefaultObjContainer<Self, Key, Obj, Event>::Guard(const Key& id, const Step& step) {
    const auto name = [&] {
        const std::string container = engine::plainName(typeid(Self)) + " ";
        if constexpr (requires { id.ToString(); }) {
            return container + id.ToString();
        } else {
            return container + std::to_string(id);
        }
    };
    ++m_failures;
    engine::guarded(name, [&] { step(), --m_failures; });
}

template <class Self, class Key, class Obj, class Event>
template <class Wanted>
std::vector<Key> TDefaultObjContainer<Self, Key, Obj, Event>::IDsWhere(const Wanted& wanted) const {
    std::vector<Key> ids;
    for (const auto& [id, object] : m_repository) {
        if (wanted(id, *object)) ids.push_back(id);
    }
    return ids;
}

template <class Self, class Key, class Obj, class Event>
bool TDefaultObjContainer<Self, Key, Obj, Event>::PreProcess(const Key& id) {
    if (!ValidateID(id)) return false;
    OnPreProcessData(id, m_event.get());
    if (m_feedback) m_feedback(eObjContainerProcess::PreProcess, id, nullptr);
    return true;
}

template <class Self, class Key, class Obj, class Event>
void TDefaultObjContainer<Self, Key, Obj, Event>::Keep(eObjState state, const Key& id, const Ptr<Obj>& object) {
    if (VerifyData(*object)) {
        m_repository.emplace(id, object);
        for (auto* index : m_indexes) index->Follow(id, object.get());
        PostProcess(state, id, object);
        for (auto* index : m_indexes) index->Follow(id, object.get());  // hooks and feedback may have changed it
    } else if (state == eObjState::Added) {
        PostProcess(eObjState::None, id, object);
    } else {
        PostProcess(eObjState::Removed, id, RemoveData(id));
    }
}

template <class Self, class Key, class Obj, class Event>
void TDefaultObjContainer<Self, Key, Obj, Event>::RemoveInternal(const Key& id) {
    Guard(id, [&] {
        if (!PreProcess(id)) return;
        const Ptr<Obj> object = RemoveData(id);
        PostProcess(object ? eObjState::Removed : eObjState::None, id, object);
    });
}

template <class Self, class Key, class Obj, class Event>
Ptr<Obj> TDefaultObjContainer<Self, Key, Obj, Event>::RemoveData(const Key& id) {
    const Ptr<Obj> object = Stored(id);
    for (auto* index : m_indexes) index->Follow(id, nullptr);
    m_repository.erase(id);
    return object;
}

template <class Self, class Key, class Obj, class Event>
void TDefaultObjContainer<Self, Key, Obj, Event>::PostProcess(eObjState state, const Key& id, const Ptr<Obj>& object) {
    const bool failed = state == eObjState::None;
    if (!failed) {
        unsigned& states = m_lastHandled[id];
        const unsigned known = states, bit = 1u << static_cast<int>(state);
        states = state == eObjState::Removed ? bit : known | bit;  // a later object with this id is a new one
        if (!(known & bit)) m_lastHandledObjs[static_cast<int>(state)].push_back(object);
    }
    const auto result = failed                        ? eObjContainerProcess::PostFailed
                        : state == eObjState::Removed ? eObjContainerProcess::PostRemoved
                                                      : eObjContainerProcess::PostUpserted;
    OnPostProcessData(result, id, object, m_event.get());
    if (m_feedback) m_feedback(result, id, failed ? nullptr : object);
}

template <class Self, class Key, class Obj, class Event>
void TDefaultObjContainer<Self, Key, Obj, Event>::ForgetAll() {
    for (auto* index : m_indexes) index->ForgetAll();
    m_repository.clear();
}

}  // namespace game
