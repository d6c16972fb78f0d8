/*
 * Places copies of the owner beside it under the same parent, each turned by a further equal share
 * of 360 degrees.
 */
#include "foundation/ObjectRotateInstantiator.h"

COMPONENT_FIELDS(ObjectRotateInstantiator, FIELD(totalObjects));

std::vector<Object*> ObjectRotateInstantiator::CreateClones() {
    std::vector<Object*> clones;
    // The original counts as number 0, so a total of 4 makes three copies, turned by 90, 180 and
    // 270 degrees.
    for (int i = 1; i < totalObjects; ++i) {
        Object* clone = clones.emplace_back(Object::Copy(Owner(), Owner()->Parent()));
        clone->SetRotation(Owner()->Rotation() +
                           360.f * static_cast<float>(i) / static_cast<float>(totalObjects));
        clone->SetName(Owner()->Name() + std::to_string(i));
    }
    return clones;
}

std::vector<ObjectRotateInstantiator*> ObjectRotateInstantiator::CloneEditor() {
    std::vector<ObjectRotateInstantiator*> components;
    for (const Object* clone : CreateClones()) components.push_back(clone->Get<ObjectRotateInstantiator>());
    return components;
}
