#pragma once

#include <functional>

/// True on the main thread, which is the one that started the program. Promises, and everything derived from
/// `Counted`, must only be used there.
bool IsMainThread();

/// Runs the action on the main thread: at once if called there, else in the next `DrainMainThreadQueue`.
/// While `DrainMainThreadQueue` is running, other threads that call `RunOnMainThread` block.
void RunOnMainThread(std::function<void()> action);

/// Runs the actions that other threads have queued, oldest first. Called at every fixed step of a frame. If
/// an action throws, the later ones wait for the next call.
void DrainMainThreadQueue();
