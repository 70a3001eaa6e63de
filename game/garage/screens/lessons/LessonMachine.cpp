/*
 * Builds the picture of a car, gathers its wheels by name and turns them to match how far the
 * object has moved. An unknown car id leaves it without picture or wheels.
 */
#include "game/garage/screens/lessons/LessonMachine.h"

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/configuration/Config.h"

static const Known<LessonMachine> known("LessonMachine");

static void PaintRed(Image& part) {
    // A part without a red sprite keeps the one it has.
    if (Ref<Sprite> red = Load<Sprite>(part.sprite()->assetName() + "-red")) part.sprite(red);
}

void LessonMachine::OnCreate() {
    if (!Config::Instance()->GetPresetSettings(m_carId)) return;
    Rectangle& picture =
        CarHelper::SpawnUiCar(*m_place->rect(), m_carId, !m_isRival, m_level, AspectFitter::Mode::None,
                              Alignment::LowerCenter, m_isRival, false);
    for (Object* part : picture.object().children()) {
        if (part->name() == m_wheelName) m_wheels.emplace_back(part);
        if (m_isRival) PaintRed(*part->Get<Image>());
    }
}

void LessonMachine::OnLateFrame() {
    // Wheels are about one world unit in radius.
    float rolled = object().localPosition().x / m_place->localScale().x * toDegrees;
    for (Object* wheel : m_wheels) wheel->localAngle(m_isRival ? rolled : -rolled);
}
