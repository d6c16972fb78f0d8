#pragma once

#include "engine/core/Callback.h"
#include "engine/data/Json.h"

#include <string>

/// Connects the program with the web page in which it runs: each calls functions of the other by name.
/// Without such a page, calls of its functions do nothing.
class ExternalInterface {
public:
    static bool IsAvailable();

    /// Registers a function that the page can call by this name, in place of an earlier one. If the page asks
    /// for an answer, the function's result is sent to it, unless that is null.
    static void AddCallback(const std::string& name, ::Callback<Json(const Json&)> callback);
    /// Registers a function without a result that the page can call by this name.
    static void AddListener(const std::string& name, ::Callback<void(const Json&)> listener);
    /// Runs the function that the page calls. `message` is JSON: {"name": …, "data": …, "needResponse": …}.
    static void Callback(const std::string& message);

    static void CallFromIframe(const std::string& functionName, Json::List arguments = {});
    static void Info(const std::string& text) { CallFromIframe("console.log", {text}); }
    static void Warning(const std::string& text) { CallFromIframe("console.warn", {text}); }
    static void Error(const std::string& text) { CallFromIframe("console.error", {text}); }
    static void OnGameLoaded(::Callback<Json(const Json&)> callback);
};
