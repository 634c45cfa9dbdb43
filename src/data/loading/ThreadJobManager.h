// Runs the jobs of one load, in parallel or one after another, and counts them.
#pragma once
#include <atomic>
#include <functional>
#include <memory>

namespace game {

class ThreadJobManager {
public:
    explicit ThreadJobManager(int threads);  // 0: each job runs at once, where it is queued
    ~ThreadJobManager();

    void Queueing(std::function<void()> action);  // `action` must not throw
    void Cancel();                                // drops jobs that haven't begun, and waits for the rest
    int RequestCount() const { return m_nRequest; }
    int CompletedCount() const { return m_nResponse; }
    bool IsDone() const { return m_nRequest == m_nResponse; }

private:
    struct Pool;

    std::atomic<int> m_nRequest = 0, m_nResponse = 0;
    std::unique_ptr<Pool> m_pool;
};

}  // namespace game
