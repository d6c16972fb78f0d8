#pragma once

#include "engine/core/Callback.h"
#include "engine/data/Json.h"

#include <string>

/// The bridge to the web page that the game may run in: each side calls the other by name. Without a page
/// the game's calls go nowhere.
class ExternalInterface {
public:
    static bool IsAvailable();

    /// A function that the page may call by this name, in place of an earlier one. If the page asks for an
    /// answer, it gets the function's result, unless that is null.
    static void AddCallback(const std::string& name, ::Callback<Json(const Json&)> callback);
    /// The same for what the page only tells.
    static void AddListener(const std::string& name, ::Callback<void(const Json&)> listener);
    /// The page calls: {"name": …, "data": …, "needResponse": …}.
    static void Callback(const std::string& message);

    static void CallFromIframe(const std::string& functionName, Json::List arguments = {});
    static void Info(const std::string& text) { CallFromIframe("console.log", {text}); }
    static void Warning(const std::string& text) { CallFromIframe("console.warn", {text}); }
    static void Error(const std::string& text) { CallFromIframe("console.error", {text}); }
    static void OnGameLoaded(::Callback<Json(const Json&)> callback);
};
