// Keeps plain objects for reuse. The object that was returned last is reused first.
//     Pool<Bullet> m_bullets;
//     m_bullets.Create(10, 5, 0, [] { return std::make_shared<Bullet>(); });
//     const Ptr<Bullet> bullet = m_bullets.Pop();
#pragma once
#include <algorithm>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Ptr.h"
#include "core/QDebug.h"
#include "core/containers/HashMap.h"
#include "engine/Callable.h"

namespace game {

template <class T>
class Pool {
public:
    using Creator = std::function<Ptr<T>()>;
    using Destroyer = std::function<void(T&)>;

    int CountLimited = 0;    // how many objects it may create; 0: no limit
    int IncrementCount = 0;  // how many it creates when none is idle
    engine::Event<void(T&)> OnPush, OnPop;

    bool Create(
        int initCount, int incrementCount, int limitCount, Creator creator, Destroyer destroyer = [](T&) {}) {
        Reset();
        CountLimited = limitCount;
        IncrementCount = incrementCount;
        m_creator = std::move(creator);
        m_destroyer = std::move(destroyer);
        if (!m_creator) QDebug::LogError("creator is null");
        if (!m_destroyer) QDebug::LogError("destroyer is null");
        return m_creator && m_destroyer && (initCount <= 0 || IncCapacity(initCount));
    }
    void Reset() {  // destroys idle objects and forgets those in use
        for (auto object = m_objects.rbegin(); m_destroyer && object != m_objects.rend(); ++object) {
            m_destroyer(**object);
        }
        m_objects.clear();
        m_countCreated = 0;
    }

    bool Push(Ptr<T> object) {
        if (!object || std::find(m_objects.begin(), m_objects.end(), object) != m_objects.end()) {
            QDebug::LogError("Can't push object to pool({0}). The obj is {1}", engine::plainName(typeid(T)),
                             object ? "there already" : "null");
            return false;
        }
        m_objects.push_back(object);
        OnPush(*object);
        return true;
    }
    Ptr<T> Pop() {  // null when no more may be created
        if (m_objects.empty() && !IncCapacity(IncrementCount)) return nullptr;
        const Ptr<T> object = m_objects.back();
        m_objects.pop_back();
        OnPop(*object);
        return object;
    }
    bool IncCapacity(int increment) {
        bool made = false;
        for (; increment > 0 && (CountLimited <= 0 || m_countCreated < CountLimited); --increment) {
            if (!Push(m_creator())) break;
            ++m_countCreated;
            made = true;
        }
        return made;
    }

    int Capacity() const { return static_cast<int>(m_objects.size()); }  // how many are idle
    int CountCreated() const { return m_countCreated; }

private:
    std::vector<Ptr<T>> m_objects;
    Creator m_creator;
    Destroyer m_destroyer;
    int m_countCreated = 0;
};

template <class T>
class PoolContainer {  // pools by name
public:
    bool Regist(
        std::string_view key, int initCount, int incrementCount, int limitCount, typename Pool<T>::Creator creator,
        typename Pool<T>::Destroyer destroyer = [](T&) {}) {
        const auto [entry, added] = m_pools.emplace(key);
        if (!added) {
            QDebug::LogError("Already {0} exgists.", key);
        } else if (!entry->second.Create(initCount, incrementCount, limitCount, std::move(creator),
                                         std::move(destroyer))) {
            QDebug::LogError("Couldn't Create a pool {0}.", key);
            m_pools.erase(key);
            return false;
        }
        return added;
    }
    bool Push(std::string_view key, Ptr<T> object) {
        Pool<T>* pool = Find(key);
        return pool && pool->Push(std::move(object));
    }
    Ptr<T> Pop(std::string_view key) {
        Pool<T>* pool = Find(key);
        return pool ? pool->Pop() : nullptr;
    }
    bool ContainsKey(std::string_view key) const { return m_pools.contains(key); }
    void Reset() {
        for (auto& [key, pool] : m_pools) pool.Reset();
        m_pools.clear();
    }

private:
    Pool<T>* Find(std::string_view key) {
        const auto found = m_pools.find(key);
        if (found != m_pools.end()) return &found->second;
        QDebug::LogError("Can't find a pool (key: {0}, obje: {1}). The obj is null", key, engine::plainName(typeid(T)));
        return nullptr;
    }
    HashMap<std::string, Pool<T>> m_pools;
};

}  // namespace game
