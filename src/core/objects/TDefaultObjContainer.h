// Keeps objects by key, fills them from the server's records, and raises one change event for each batch.
//
// A container names its object and event types, and has an ExportObjID for each type of record that it takes:
//     class BookMarkContainer : public TBaseObjContainer<BookMarkContainer, BookMarkObj, DATA_BASE_INFO_BOOKMARK> {
//     public:
//         static ObjID ExportObjID(const proto::INFO_BOOKMARK& record);
//     };
// The object reads a record in SetData, and can tell by Expired() that it is over. See also model/README.md.
#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/containers/HashMap.h"
#include "core/containers/HashSet.h"
#include "core/events/GameEventLock.h"
#include "core/objects/ObjIndex.h"

namespace game {

enum class eObjContainerMethod { Unknown, Set, Insert, Upsert, Update, Refresh, Modify, Remove, Clear, Verify };
enum class eObjContainerProcess { PostFailed = -1, PreProcess, PostUpserted, PostRemoved };
enum class eFollowProcess { No, Yes };  // whether hooks and feedback are called for each removed object

template <class Self, class Key, class Obj, class Event>
class TDefaultObjContainer : public GameEventLock {
public:
    // Called for each object before and after its change. It gets the object with PostUpserted, when it may change the
    // object once more, and with PostRemoved.
    using Feedback = std::function<void(eObjContainerProcess, const Key& id, const Ptr<Obj>& object)>;
    template <class Groups>
    using Index = ObjIndex<Key, Obj, Groups>;

    static Ptr<Self> New();  // so that callers needn't compile the indexes and hooks
    TDefaultObjContainer() = default;
    TDefaultObjContainer(const TDefaultObjContainer&) = delete;  // m_indexes points to members of this object
    virtual ~TDefaultObjContainer() = default;

    int Count() const { return static_cast<int>(m_repository.size()); }
    const HashMap<Key, Ptr<const Obj>>& Repository() const { return m_repository; }
    Ptr<const Obj> GetData(const Key& id) const;
    bool Contains(const Key& id) const { return GetData(id) != nullptr; }
    template <class Derived>
    Ptr<const Derived> GetData(const Key& id) const {  // null also for an object of another class
        return std::dynamic_pointer_cast<const Derived>(GetData(id));
    }
    template <class Wanted>
    Ptr<const Obj> Find(const Wanted& wanted) const {
        for (const auto& [id, object] : m_repository) {
            if (wanted(*object)) return object;
        }
        return nullptr;
    }
    template <class Wanted>
    bool Exists(const Wanted& wanted) const {
        return Find(wanted) != nullptr;
    }
    template <class Wanted>
    std::vector<Ptr<const Obj>> FindAll(const Wanted& wanted) const {
        std::vector<Ptr<const Obj>> all;
        for (const auto& [id, object] : m_repository) {
            if (wanted(*object)) all.push_back(object);
        }
        return all;
    }

    // The batches. `records` is the list of a message, a pointer to one record or null, or a value that the client has
    // made. `ids` is one id or several. A batch returns how many objects it has changed. It does nothing without input,
    // or while another batch of this container runs.
    template <class Records>
    int Upsert(const Records& records, const Feedback& feedback = {}) {
        return Take(eObjContainerMethod::Upsert, records, feedback);
    }
    template <class Records>
    int Insert(const Records& records, const Feedback& feedback = {}) {  // leaves known objects unchanged
        return Take(eObjContainerMethod::Insert, records, feedback);
    }
    template <class Records>
    int Update(const Records& records, const Feedback& feedback = {}) {  // makes no new objects
        return Take(eObjContainerMethod::Update, records, feedback);
    }
    template <class Records>
    int Refresh(const Records& records, const Feedback& feedback = {}) {  // also removes objects without a record
        return Take(eObjContainerMethod::Refresh, records, feedback);
    }
    template <class Records>
    int Set(const Records& records, const Feedback& feedback = {}) {  // removes all objects first, even without records
        return Take(eObjContainerMethod::Set, records, feedback);
    }
    template <class IDs>
    int Modify(const IDs& ids, const std::function<void(Obj&)>& change, const Feedback& feedback = {}) {
        return Work(eObjContainerMethod::Modify, KeysOf(ids), change, feedback);
    }
    template <class IDs>
    int Remove(const IDs& ids, const Feedback& feedback = {}) {
        return Work(eObjContainerMethod::Remove, KeysOf(ids), {}, feedback);
    }
    int Verify(const Feedback& feedback = {});  // removes what has expired
    int Clear(eFollowProcess follow = eFollowProcess::Yes, const Feedback& feedback = {});

    // After a login the server sends everything anew, in several messages, but doesn't tell what is gone. So what the
    // client knew before stays, and counts as stale until a record names it. What is still stale once all records have
    // come is removed, without an event at once. `wanted` limits this to objects whose records have come by then.
    void MarkStale();
    int RemoveStale(const std::function<bool(const Obj&)>& wanted = {});

    // What the last batch did, until the next one begins. A batch without input counts as one that did nothing,
    // but clearing an empty container isn't a batch.
    HashSet<Key> LastHandledObjIDs() const {
        HashSet<Key> ids;
        for (const auto& [id, states] : m_lastHandled) ids.insert(id);
        return ids;
    }
    const std::vector<Ptr<const Obj>>& LastHandledObjs(eObjState state) const {
        return m_lastHandledObjs[static_cast<int>(state)];
    }
    bool AfterChangedSomething() const { return !m_lastHandled.empty(); }
    bool AfterInsertedSomething() const { return !LastHandledObjs(eObjState::Added).empty(); }
    bool AfterUpdatedSomething() const { return !LastHandledObjs(eObjState::Updated).empty(); }
    bool AfterUpsertedSomething() const { return AfterInsertedSomething() || AfterUpdatedSomething(); }
    bool AfterRemovedSomething() const { return !LastHandledObjs(eObjState::Removed).empty(); }

    eObjContainerMethod WorkingMethodType() const { return m_workingMethodType; }
    bool IsWorkingNow() const { return m_workingMethodType != eObjContainerMethod::Unknown; }

protected:
    using Base = TDefaultObjContainer;

    // The hooks. `event` is null while events are locked, and in a container that doesn't dispatch any.
    virtual std::string_view DefaultEventID() const { return Event::ID; }   // for the next update after every batch
    virtual std::optional<Event> CreateDispatchEvent() { return Event(); }  // none: only DefaultEventID is raised
    virtual bool AllowDispatchEvent(Event&) { return true; }                // asked when something changed
    virtual void OnPreWork(eObjContainerMethod) {}
    virtual void OnPostWork(eObjContainerMethod) {}
    // By default, these two call SetPrev, Add and SetCurr of the event, if it has them.
    virtual void OnPreProcessData(const Key& id, Event* event) {
        if constexpr (requires { &Event::SetPrev; }) {
            if (event) event->SetPrev(m_stale.contains(id) ? nullptr : GetData(id).get());  // else too old to compare
        }
    }
    virtual void OnPostProcessData(eObjContainerProcess result, const Key& id, const Ptr<Obj>& object, Event* event) {
        if (!event || result == eObjContainerProcess::PostFailed) return;
        const bool removed = result == eObjContainerProcess::PostRemoved;
        if constexpr (requires { &Event::Add; }) event->Add(id, removed);
        if constexpr (requires { &Event::SetCurr; }) event->SetCurr(object.get(), removed);
    }
    virtual bool ValidateID(const Key& id) const { return id != Key(); }  // records with other ids are left out
    virtual bool VerifyData(const Obj& object) const {
        static_assert(
            !requires { object.Expired; }, "Expired is a method");
        if constexpr (requires { object.Expired(); }) return !object.Expired();
        return true;
    }
    virtual Ptr<Obj> RemoveData(const Key& id);

    Ptr<Obj> Stored(const Key& id) const { return std::const_pointer_cast<Obj>(GetData(id)); }
    template <class Record>
    bool IsSameInputDataTypeOnMethod() const {  // whether the running batch was given such records
        return m_inputDataType && *m_inputDataType == typeid(Record);
    }

    // For a batch that a container runs itself, maybe over several frames: PreWork, UpsertInternal for each, PostWork.
    void PreWork(eObjContainerMethod method, const Feedback& feedback = {});
    template <class Record>
    void UpsertInternal(const Record& record) {
        TakeRecord(RecordOf<Record>(static_cast<Self&>(*this), record));
    }
    void PostWork();

private:
    template <class, class, class>
    friend class ObjIndex;

    // A record of any type. Code that calls a container compiles only this part; the rest is compiled once, in the
    // container's own file.
    struct AnyRecord {
        virtual Key ExportObjID() const = 0;
        virtual Ptr<Obj> CreateBaseObj(const Key& id) const = 0;
        virtual void SetDataOf(Obj& object) const = 0;
    };
    template <class Record>
    struct RecordOf final : AnyRecord {
        RecordOf(Self& container, const Record& record) : m_container(container), m_record(record) {}
        Key ExportObjID() const override { return m_container.ExportObjID(m_record); }
        Ptr<Obj> CreateBaseObj(const Key& id) const override {
            if constexpr (requires { m_container.CreateBaseObj(id, m_record); }) {
                return m_container.CreateBaseObj(id, m_record);
            } else {
                return std::make_shared<Obj>(id);
            }
        }
        void SetDataOf(Obj& object) const override { object.SetData(m_record); }

        Self& m_container;
        const Record& m_record;
    };

    template <class Records>
    static decltype(auto) RangeOf(const Records& records) {
        if constexpr (std::is_pointer_v<Records>) {
            return std::span(records, records ? 1 : 0);
        } else if constexpr (requires { records.begin(); }) {
            return (records);
        } else {
            return std::span(&records, 1);
        }
    }
    template <class IDs>
    static std::vector<Key> KeysOf(const IDs& ids) {  // copies, since the batch may change the very list it was given
        if constexpr (std::convertible_to<const IDs&, Key>) {
            return {Key(ids)};
        } else {
            std::vector<Key> keys;
            for (const auto& id : ids) keys.push_back(id);
            return keys;
        }
    }
    template <class Records>
    int Take(eObjContainerMethod method, const Records& records, const Feedback& feedback) {
        const auto& range = RangeOf(records);
        if (!BeginTaking(method, typeid(decltype(*range.begin())), range.empty(), feedback)) return 0;
        {
            const struct End {
                TDefaultObjContainer& container;
                ~End() { container.EndTaking(); }
            } end{*this};
            ++m_failures;  // stays raised if the loop throws
            for (const auto& record : range) UpsertInternal(record);
            --m_failures;
        }
        return static_cast<int>(m_lastHandled.size());
    }

    bool IsRefused() const;
    void ForgetLast();
    bool BeginTaking(eObjContainerMethod method, const std::type_info& type, bool nothing, const Feedback& feedback);
    void TakeRecord(const AnyRecord& record);
    void EndTaking();
    // Modify changes the objects, other methods remove them.
    int Work(eObjContainerMethod method, const std::vector<Key>& ids, const std::function<void(Obj&)>& change,
             const Feedback& feedback);

    template <class Step>
    void Guard(const Key& id, const Step& step);
    template <class Wanted>
    std::vector<Key> IDsWhere(const Wanted& wanted) const;
    bool PreProcess(const Key& id);
    void Keep(eObjState state, const Key& id, const Ptr<Obj>& object);
    void RemoveInternal(const Key& id);
    void PostProcess(eObjState state, const Key& id, const Ptr<Obj>& object);
    void ForgetAll();

    HashMap<Key, Ptr<const Obj>> m_repository;
    std::vector<ObjFollower<Key, Obj>*> m_indexes;
    HashMap<Key, unsigned> m_lastHandled;              // what happened to each object: a bit for each eObjState
    std::vector<Ptr<const Obj>> m_lastHandledObjs[4];  // by eObjState
    HashSet<Key> m_stale;                              // may hold objects that are gone

    eObjContainerMethod m_workingMethodType = eObjContainerMethod::Unknown;
    const std::type_info* m_inputDataType = nullptr;
    Feedback m_feedback;
    std::unique_ptr<Event> m_event;
    int m_failures = 0;
};

template <class Self, class Obj, class Event>
using TBaseObjContainer = TDefaultObjContainer<Self, ObjID, Obj, Event>;
template <class Self, class Obj, class Event>
using TContentContainer = TDefaultObjContainer<Self, std::uint64_t, Obj, Event>;
template <class Self, class Obj, class Event>
using TDatabaseContainer = TDefaultObjContainer<Self, std::uint64_t, Obj, Event>;
template <class Self, class Obj, class Event>
using TTimedTaskContainer = TDefaultObjContainer<Self, std::int64_t, Obj, Event>;

}  // namespace game
