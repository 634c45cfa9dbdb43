// Keeps plain objects for reuse, in one pool for each type. The object that was released first is reused first.
//     const Ptr<Spark> spark = ObjectPoolManager::Acquire<Spark>();
//     ObjectPoolManager::Release(spark);
// A type may set how many objects its pool begins with and grows by: static constexpr PoolAttribute Pooled{16, 4};
#pragma once
#include <deque>
#include <string>
#include <vector>

#include "core/Ptr.h"
#include "core/text/Format.h"

namespace game {

struct PoolAttribute {
    int Capacity = 1;
    int Increment = 1;
};

class IPoolable {
public:
    virtual ~IPoolable() = default;
    virtual void OnAcquire() = 0;
    virtual void OnRelease() = 0;
};

class ObjectPoolBase {
public:
    virtual ~ObjectPoolBase() = default;
    virtual void Clear() = 0;
    virtual std::string ToString() const = 0;
};

template <class T>
class ObjectPool : public ObjectPoolBase {
public:
    explicit ObjectPool(int poolSize, int numInc = 4)
        : m_poolSize(poolSize < 1 ? 16 : poolSize), m_numInc(numInc < 1 ? 4 : numInc) {
        Grow(m_poolSize);
    }
    Ptr<T> Acquire() {
        if (m_queue.empty()) Grow(m_numInc);
        const Ptr<T> object = m_queue.front();
        m_queue.pop_front();
        if constexpr (std::is_base_of_v<IPoolable, T>) object->OnAcquire();
        return object;
    }
    void Release(const Ptr<T>& object) {
        if (!object) return;
        m_queue.push_back(object);
        if constexpr (std::is_base_of_v<IPoolable, T>) object->OnRelease();
    }
    int Count() const { return static_cast<int>(m_queue.size()); }
    void Clear() override { m_queue.clear(); }
    std::string ToString() const override {
        return *Format("ObjectMemoryPool<{0}> Available: {1}, Peak: {2}, InitPoolSizeValue({3}, {4})",
                       engine::plainName(typeid(T)), Count(), m_peakCount, m_poolSize, m_numInc);
    }

private:
    void Grow(int count) {
        for (int i = 0; i < count; ++i) m_queue.push_back(std::make_shared<T>());
        m_peakCount += count;
    }
    std::deque<Ptr<T>> m_queue;
    int m_poolSize, m_numInc, m_peakCount = 0;
};

class ObjectPoolManager {
public:
    template <class T>
    static Ptr<T> Acquire() {
        if (!s_poolOf<T>) s_pools.push_back(s_poolOf<T> = MakePool<T>());
        return s_poolOf<T>->Acquire();
    }
    template <class T>
    static void Release(const Ptr<T>& object) {
        if (s_poolOf<T>) s_poolOf<T>->Release(object);
    }
    static void Clear() {
        for (ObjectPoolBase* pool : s_pools) pool->Clear();
    }
    static std::string ToString() {
        std::string text = *Format("ObjectPoolManager Contains {0} items\n", s_pools.size());
        for (const ObjectPoolBase* pool : s_pools) text += pool->ToString() + "\n";
        return text;
    }

private:
    template <class T>
    static ObjectPool<T>* MakePool() {
        PoolAttribute size;
        if constexpr (requires { T::Pooled; }) size = T::Pooled;
        return new ObjectPool<T>(size.Capacity, size.Increment);
    }
    template <class T>
    static inline ObjectPool<T>* s_poolOf = nullptr;     // null until the first such object is acquired
    static inline std::vector<ObjectPoolBase*> s_pools;  // for the life of the program
};

}  // namespace game
