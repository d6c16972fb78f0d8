/*
 * Both setters change the image and the text together, so that the two never show at once.
 */
#include "ui/hud/icons/AlarmWithText.h"

#include "engine/ui/Text.h"

COMPONENT_FIELDS(AlarmWithText, FIELD(_alarmText), FIELD(_alarmImage));

void AlarmWithText::SetText(const std::string& text) {
    _alarmImage->SetActive(false);
    _alarmText->Set(text);
}

void AlarmWithText::SetAlarm() {
    _alarmImage->SetActive(true);
    _alarmText->Set("");
}
