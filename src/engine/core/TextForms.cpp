/*
 * Converts vectors and rectangles to and from text such as "1,2". Each `Parse` collects the
 * numbers in a local array first, so text that is refused leaves `value` unchanged. `Print` joins
 * the parts with commas, in the order in which `Parse` reads them.
 */
#include "engine/core/TextForms.h"

namespace {
/// Reads numbers that are separated by commas or blanks. Returns how many there are, or -1 if there are more
/// than `most` or if the text contains anything else.
int ParseNumbers(std::string_view text, float* numbers, int most) {
    int count = 0;
    while (true) {
        while (!text.empty() && (text.front() == ' ' || text.front() == ',')) text.remove_prefix(1);
        // Empty text gives 0, and separators may repeat: "1,,2" gives 2.
        if (text.empty()) return count;
        const std::size_t end = std::min(text.find_first_of(" ,"), text.size());
        double number = 0;
        // Testing `count` before the write keeps it within the caller's array.
        if (count == most || !ParseReal(text.substr(0, end), number)) return -1;
        numbers[count++] = static_cast<float>(number);
        text.remove_prefix(end);
    }
}
} // namespace

bool TextForm<Vector2>::Parse(Vector2& value, std::string_view text) {
    float n[2];
    const int count = ParseNumbers(text, n, 2);
    if (count < 1) return false;
    // A single number fills both parts: "3" gives (3, 3).
    value = {n[0], n[count - 1]};
    return true;
}
std::string TextForm<Vector2>::Print(const Vector2& v) {
    return PrintReal(v.x) + "," + PrintReal(v.y);
}

bool TextForm<Vector3>::Parse(Vector3& value, std::string_view text) {
    float n[3];
    const int count = ParseNumbers(text, n, 3);
    if (count < 1) return false;
    // Two numbers keep the old `z`: "1,2" turns (5, 6, 7) into (1, 2, 7).
    value = count == 1 ? Vector3(n[0], n[0], n[0]) : Vector3(n[0], n[1], count == 3 ? n[2] : value.z);
    return true;
}
std::string TextForm<Vector3>::Print(const Vector3& v) {
    return PrintReal(v.x) + "," + PrintReal(v.y) + "," + PrintReal(v.z);
}

bool TextForm<Rect>::Parse(Rect& value, std::string_view text) {
    float n[4];
    if (ParseNumbers(text, n, 4) != 4) return false;
    value = {n[0], n[1], n[2], n[3]};
    return true;
}
std::string TextForm<Rect>::Print(const Rect& r) {
    return PrintReal(r.x) + "," + PrintReal(r.y) + "," + PrintReal(r.width) + "," + PrintReal(r.height);
}
