#pragma once

class SceneObject;

// How the buttons and hints of a reward screen come and go, on real time. What is gone can't be touched.
namespace Appearing {
void Come(SceneObject& element, float delay = 0);
void Go(SceneObject& element);
}
