#pragma once

// What the engine can do, on one screen: a ball runs through a corner of the board and charges a tower, which fires
// when it has enough, while dust drifts through the room. Everything around it can be touched.
class Showcase : public Component {
public:
    static void Describe(Description& showcase);

private:
    void OnStart() override;
    void OnFrame() override;
    Routine Play();
    class Sequence Lap() const;
    void Charge(float share);
    void Fire();
    void OpenKit();
    void OpenDemos();

    Template<class SpriteRenderer> _dust;
    int _dustCount = 0;
    std::vector<Ref<SceneObject>> _drifting;

    std::vector<Vector> _way;  // of the ball, from corner to corner
    float _ballSpeed = 8;      // units a second
    int _lapsToFire = 3;
    Ref<SceneObject> _ball, _tower;
    Ref<SceneObject> _charge;  // stretched as far as the tower is charged
    Ref<class AudioSource> _shot;
    Ref<class Label> _coins;
    int _laps = 0, _earned = 0;
};
