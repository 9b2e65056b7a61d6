#pragma once
#include "Ground.h"
#include "base/Description.h"

// One shape of a drawing. Places are pixels from the picture's middle, y points up.
struct Layer {
    static void Describe(Description& layer);

    enum class Shape { Box, Disc, Oval, Line, Polygon, Star };
    Shape shape = Shape::Box;
    Vector at;
    Vector size;                 // of a box, oval or picture
    float radius = 0;            // of a disc or a star; of the corners of a box or polygon
    std::vector<Vector> points;  // of a line or polygon
    float width = 0;             // of a line
    int rays = 5;                // of a star
    float inner = 0;             // radius between a star's rays
    // "icons/star": a forged icon instead of a shape; a negative width mirrors it, a top colour makes it a silhouette.
    std::string picture;
    float turn = 0;   // degrees, counter-clockwise, about its own middle
    float frame = 0;  // only its contour, this wide
    int copies = 1;   // spread evenly around its place, so far apart
    Vector step;
    float spin = 0;  // or turned, by so many degrees more each

    // Colours of its upper and lower edge, or shades of the picture's own: main, light, deep, dark. Bottom may be left
    // out.
    std::string top = "main", bottom;
    std::vector<Colour> tube;  // shaded as round as a pipe instead: dark, body and light
    bool isGlass = false;      // or as a pipe of dark glass
    float ink = 0;             // width of the outline, inside the shape
    float rim = 0;             // strength of a light line inside the upper edge
    float lip = 0;             // height of a darker foot
    float hollow = 0;          // strength of the shadow that its upper edge throws into it
    float soft = 0;            // width of a blurred edge
    bool fades = false;        // from its place to nothing at its reach: for glows and rays
    float opacity = 1;
};

// A picture drawn from shapes, one over the other.
struct Drawing {
    static void Describe(Description& drawing);

    // The same again in another colour, or turned while the light stays, with more on top. Its name is added to the
    // drawing's.
    struct Variant {
        static void Describe(Description& variant);

        Colour colour;
        float turn = 0;
        std::vector<Layer> layers;
    };

    // Small things strewn about.
    struct Litter {
        static void Describe(Description& litter);

        int thrown = 0;  // what doesn't fall on its ground is gone
        bool isOnRoad = false;
        std::vector<Layer> layers;
    };
    struct Plant {
        static void Describe(Description& plant);

        std::string picture;
        Vector at;        // its middle
        float width = 0;  // negative: mirrored
    };

    Vector size;
    std::optional<Ground> ground;
    std::vector<Litter> litter;  // only on a ground
    std::vector<Plant> plants;   // from the back to the front
    std::vector<Layer> layers;
    std::map<std::string, Variant> variants;
};

// Forged: where finished pictures lie.
Picture Draw(const Drawing& drawing, const Drawing::Variant& variant, const std::string& forged);
