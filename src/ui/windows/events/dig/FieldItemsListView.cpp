/*
 * Shows the recipe as one icon per kind of fruit and switches an icon when its fruit arrives. The
 * playfield finds the icon by the fruit's index and calls SetTaken() on it.
 */
#include "ui/windows/events/dig/FieldItemsListView.h"

#include "config/events/TempleItemFactory.h"
#include "core/Game.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "net/records/ServerTemples.h"

COMPONENT_FIELDS(FieldItemIconView, FIELD(_silhouette), FIELD(_collected));
COMPONENT_FIELDS(FieldItemsListView, FIELD(_title), FIELD(_iconViewTemplate));

void FieldItemIconView::Init(const FieldItemTemplate& item, bool isTaken) {
    _silhouette->SetPicture(item.Look);
    _collected->SetPicture(item.Look);
    SetTaken(isTaken);
}

// Crossfades two images of the same picture: the faint one goes from 0.3 to 0 while the full one
// goes from 0 to 1.
void FieldItemIconView::SetTaken(bool isTaken) {
    FadeTween(_silhouette.Get(), isTaken ? 0 : 0.3f, FADE_TIME);
    FadeTween(_collected.Get(), isTaken ? 1 : 0, FADE_TIME);
}

void FieldItemsListView::Init(int fieldIndex, const LocalTempleField& field,
                              const std::vector<FieldItemTemplate*>& items) {
    // Text keys count from 1, so field 0 uses caribbean_list_title_1.
    _title->Set(Game::Localize(Format("caribbean_list_title_{}", fieldIndex + 1)));
    _icons.Fill(_iconViewTemplate.Get(), items,
                [&](FieldItemIconView* icon, const FieldItemTemplate* item, int id) {
                    // The size check comes first, so an icon without an entry in field.Items
                    // counts as not taken.
                    icon->Init(*item, id < std::ssize(field.Items) && field.Items[id].IsTaken);
                });
}

FieldItemIconView* FieldItemsListView::GetFieldItemIconView(int id) const {
    return id >= 0 && id < std::ssize(_icons) ? _icons[id].Get() : nullptr;
}
