#pragma once

#include <functional>

/// Promises, scene objects and everything counted live on the main thread: the one on which the program
/// started. Threads of libraries and outside services hand their news over here.
bool IsMainThread();

/// On the main thread: runs the action now. From any other thread: leaves it for the next drain. The caller
/// waits while a drain is running.
void RunOnMainThread(std::function<void()> action);

/// Runs what other threads have left, oldest first; the frame calls it at every fixed step. An action that
/// throws ends the drain: its error goes to the caller, and the later actions wait for the next drain.
void DrainMainThreadQueue();
