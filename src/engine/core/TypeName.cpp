/*
 * Turns the compiler's encoded type name into readable text, or keeps it when that fails.
 */
#include "engine/core/TypeName.h"

#include <cstdlib>
#include <cxxabi.h>

std::string TypeName(const std::type_info& type) {
    int status = 0;
    char* name = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string result = status == 0 ? name : type.name();
    std::free(name);
    return result;
}
