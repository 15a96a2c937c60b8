/*
 * Builds a prize wheel on its stage out of solids and hands it, with the pictures painted from a
 * sheet, to writeGltf. One Set passes through the building functions, which add fixed pieces,
 * bulbs and glows to it, while wheel, rewards and collections return the named things. The latter
 * two do both, for their boards and posts go into the Set. So writeWheel takes the scene, the
 * bulbs and the glows out of the Set only after those calls.
 */
#include "art/model/Wheel.h"

#include "art/model/Gltf.h"

#include <glm/gtc/matrix_transform.hpp>

// The game finds its way by the names of the things, by the order of a tile's children, and by where each
// tile looks into the sheets of rewards and of collection items, which the game draws itself.
namespace art {
namespace {

using enum Finish;

const Colour gold = Colour::hex("#ffc02e"), red = Colour::hex("#e0203f"), violet = Colour::hex("#5a24b0"),
             night = Colour::hex("#1c0838"), wine = Colour::hex("#a80f34");

// In the order in which they come to the front. wheel() sets them 18 degrees apart, so it takes
// twenty to close the circle.
constexpr int cases[] = {100, 5, 90, 25, 70, 45, 10, 65, 30, 85, 50, 95, 55, 75, 40, 20, 60, 35, 80, 15};
// The order counts twice: it gives the rows of the board from the top down, and entry k looks into
// cell k of the reward sheet, five cells to a column.
constexpr const char* bands[] = {"100", "95", "90", "85", "80", "75", "70", "65", "_under", "_over"};
constexpr float radius = 290, tread = 200, sheetSide = 1024, tileWidth = 350, tileHeight = 66;

// Where the pieces stand. The wheel is turned aside, so that both its numbers and its disc show.
const mat4 onWheel = at(65, 385, 0) * aboutY(-35), onPointer = onWheel * at(-tread / 2 - 52, 0, radius + 24),
           onSign = at(25, 815, -60), onBoard = at(-545, 470, -10) * aboutY(9),
           onShelf = at(560, 660, -10) * aboutY(-9), onButton = at(520, 235, 110) * aboutY(-12);

Thing picture(const std::string& name, const mat4& placing, const Solid& solid,
              const std::string& shown = {}) {
    return {name, placing, {{solid, glass, shown}}};
}

// The stage that nothing moves, with its lamps: every other one belongs to the second set. Its pieces stay
// apart, so that a camera draws only those that it sees.
struct Set {
    std::vector<Thing::Part> pieces;
    // Lamps are merged as they are added: all bulbs into one solid, the glows into two, each of
    // which becomes a thing of its own in writeWheel.
    Solid bulbs, glows[2];
    std::vector<Thing> pictures;
    // Runs on through all boards and rings, for its parity chooses the set of the next glow. Lamps
    // must therefore be added in the order in which they stand, or neighbours fall into the same
    // set.
    int lamps = 0;

    void gild(const Solid& solid) { pieces.push_back({solid.in(gold), polished}); }

    // A bulb and its light are pictures, which hang between its place and the wide camera.
    void lamp(const vec3& place) {
        // Steps from the lamp towards a fixed point before the stage. The result only moves and
        // does not turn, so the cards face along z however the board under them is turned.
        const auto before = [&](float distance) {
            const vec3 there = place + glm::normalize(vec3(0, 480, 1500) - place) * distance;
            return at(there.x, there.y, there.z);
        };
        bulbs += before(10) * card(18, 18);
        // The glow lies 8 nearer to the camera than its bulb, so it covers it. Its outline of two
        // points at the same z gives a flat hexagon.
        glows[lamps++ % 2] += before(18) * turned({{0, 0}, {22, 0}}, 6);
    }

    // A picture in a frame like those of the lobby: a row of lamps between two golden bars.
    void board(const mat4& placing, float width, float height, const std::string& shown = {}) {
        // The corner's radius grows by as much as the sides move out, which keeps the inner and
        // the outer bar parallel round the corners.
        const auto round = [&](float wider) {
            return roundedBox(width + 2 * wider, height + 2 * wider, 14 + wider);
        };
        gild(placing * (at(0, 0, -4) * moulding(round(0), 10) + at(0, 0, -6) * moulding(round(33), 15)));
        pieces.push_back(
            {placing * at(0, 0, -3) * card(width, height).in(shown.empty() ? night : white), shining, shown});
        pieces.push_back({placing * at(0, 0, -7) * between(round(0), round(33)).in(wine), shining});
        // Lamps run 15 outside the picture, about midway between the bars at 0 and 33.
        const vec2 half = vec2(width, height) / 2.0f + 15.0f;
        const vec2 corners[] = {{-half.x, half.y}, half, {half.x, -half.y}, -half};
        for (int side = 0; side < 4; side++) {
            const vec2 from = corners[side], to = corners[(side + 1) % 4];
            // The end of a side is left to the next side, which starts there, so no corner gets
            // two lamps. A width of 470 gives a side of 500 and 12 lamps, a height of 96 gives 126
            // and 3. Opposite sides have equal counts, so the total is even and the two sets
            // alternate all the way round. The first lamp of a side is drawn in by 8 both ways to
            // follow the rounded corner.
            for (int i = 0, count = std::lround(glm::distance(from, to) / 42); i < count; i++)
                lamp(placing
                     * glm::vec4(glm::mix(from, to, static_cast<float>(i) / count)
                                     - (i ? vec2(0) : glm::sign(from) * 8.0f),
                                 -4, 1));
        }
    }

    // From the floor up to a point.
    void post(const mat4& top, float thickness) {
        // Only the place of the top is used, not its turn, so the post stands upright under a
        // tilted or turned thing. The outline's z becomes the height; its foot takes up the lowest
        // 60, so the top has to be higher than that.
        const float r = thickness / 2, height = top[3].y;
        gild(at(top[3].x, 0, top[3].z) * aboutX(-90)
             * turned({{r, height},
                       {r, 60},
                       {r, 52},
                       {r * 1.5f, 46},
                       {r, 38},
                       {r * 1.3f, 22},
                       {r * 2.6f, 14},
                       {r * 3, 8},
                       {r * 3, 0}},
                      14));
    }
};

void buildRoom(Set& set) {
    // A point on an arc of 150 degrees about x = 0, z = 650. For the backdrop, at distance 1250,
    // the middle lies at z = -600 and the ends come forward to about 327.
    const auto round = [](float u, float distance, float y) {
        const float angle = glm::radians((u - 0.5f) * 150);
        return vec3(distance * std::sin(angle), y, 650 - distance * std::cos(angle));
    };
    set.pieces.push_back(
        {skin(24, 1, [&](float u, float v) { return round(u, 1250, 1500 * (1 - v)); }), shining, "backdrop"});
    set.pieces.push_back({aboutX(-90) * card(2800, 2000), shining, "floor"});

    // The curtains lie darker in their folds, and away from the light on the stage.
    for (const float side : {-1, 1}) {
        // 0 at the edge next to the stage and 1 at the far one, for either side. Mirroring the
        // share instead of the solid keeps u running from left to right, so both curtains show
        // their front.
        const auto outwards = [=](float u) { return 0.5f + side * (u - 0.5f); };
        // The inner sine shifts the phase, which makes the folds uneven. Shape and shade both use
        // this function, so the dark stays in the hollows; about 12 folds over 96 pieces leave 8
        // to each.
        const auto fold = [](float u) { return std::sin(u * 76 + 1.5f * std::sin(u * 23)); };
        const auto hanging = [=](float u, float v) {
            // Draws the inner edge aside, by up to 130 at about v = 0.71, and leaves the outer
            // edge straight.
            const float gathered = 130 * std::sin(v * 2.2f) * (1 - outwards(u));
            return vec3(side * (outwards(u) * 900 - 450 + gathered), 1400 * (1 - v), 17 * fold(u));
        };
        set.pieces.push_back({at(side * 900, 0, -20) * aboutY(side * -50)
                                  * skin(96, 5, hanging).in(red).shaded([=](float u, float v) {
                                        return 0.16f * (1 - fold(u)) + 0.3f * outwards(u)
                                               + std::abs(v - 0.62f) * 0.6f - 0.1f;
                                    }),
                              satin});
    }
    for (int swag = -3; swag <= 3; swag++) {
        // The sag is 0 at both ends, where the cloth is 135 long at z = -80, and 1 in the middle,
        // where it is 191 long. Equal ends let the seven swags meet without a gap.
        const auto hanging = [=](float u, float v) {
            const float sag = std::sin(glm::radians(u * 180));
            return vec3((swag + u - 0.5f) * 380, 1110 - v * (135 + 56 * sag),
                        -80 + sag * (30 * v + 8 * std::sin(v * 22)));
        };
        set.pieces.push_back({skin(10, 16, hanging).in(red).shaded([](float u, float v) {
                                  return std::abs(u - 0.5f) * 0.7f + (1 - v) * 0.3f;
                              }),
                              satin});
        // A half round trim along the lower edge: v leads from 7 above it, over 7 in front, to 7
        // below.
        set.gild(skin(10, 3, [&](float u, float v) {
            return hanging(u, 1) + vec3(0, 7, 0) * std::cos(v * 3.14f) + vec3(0, 0, 7) * std::sin(v * 3.14f);
        }));
    }
}

// The steps that the wheel stands on, the ring of lamps round its disc, and the post of its pointer.
void buildStand(Set& set) {
    // Turns z upwards, so that heights on the steps are z and the viewer's side is -y.
    const mat4 ground = at(onWheel[3].x, 0, 0) * aboutX(-90);
    set.pieces.push_back({ground * at(0, 0, 62) * aboutZ(-35) * disc(335), shining, "podium"});
    set.pieces.push_back({ground * turned({{335, 30}, {372, 30}}).in(violet), shining});
    // Each riser is 32 high: the upper one reaches from 62 down to the lower step at 30, the lower
    // one ends 2 under the floor.
    for (const auto& [wide, high] : {std::pair{372.0f, 30.0f}, {335.0f, 62.0f}}) {
        set.pieces.push_back({ground * turned({{wide, high}, {wide, high - 32}}).in(wine), matt});
        set.gild(ground * at(0, 0, high) * hoop(wide, 11));
    }
    // 21 lamps over 170 degrees, on the front half of the lower step.
    for (int i = -10; i <= 10; i++) set.lamp(ground * aboutZ(i * 8.5f) * glm::vec4(0, -373, 12, 1));

    // The wheel's side that shows: here z points outwards along the axle, and the origin is 22
    // beyond the disc.
    const mat4 beside = onWheel * aboutY(90) * at(0, 0, tread / 2 + 22);
    set.gild(beside * (hoop(radius + 16, 13) + hoop(radius - 24, 10)));
    set.pieces.push_back(
        {beside
             * (turned({{radius - 24, 0}, {radius + 16, 0}}) + turned({{radius + 16, 0}, {radius - 2, -22}}))
                   .in(red),
         matt});
    for (int i = 0; i < 30; i++) set.lamp(beside * aboutZ(i * 12) * glm::vec4(radius - 5, 0, 3, 1));

    // Widens from 64 to 214 on its way down. The axle is at 385, so a length of 323 ends at 62,
    // the top of the upper step; a change to either height needs one here.
    const auto leg = [](float u, float v) { return vec3((u - 0.5f) * (64 + 150 * v), -323 * v, 0); };
    set.pieces.push_back({beside * at(0, 0, 30) * skin(4, 6, leg), shining, "leg"});
    // Two points close together at each lower corner bend the bar in two steps instead of one
    // sharp one.
    set.gild(
        beside * at(0, 0, 28)
        * moulding({leg(0, 0), leg(0, 0.98f), leg(0.02f, 1), leg(0.98f, 1), leg(1, 0.98f), leg(1, 0)}, 18));
    set.gild(beside * at(0, 0, 34) * (hoop(54, 20, 24) + turned({{0, 14}, {50, 8}, {54, -54}}, 24)));
    set.pictures.push_back(picture("hub", beside * at(0, 0, 50), card(104, 104), "hub"));
    set.post(onPointer * at(0, 0, -20), 16);
}

// The drum's parts are placed about its own origin on the axle, so a turn of SHD_Wheel about x
// carries cases, discs and pegs along, while the pointer beside it stays.
Thing wheel() {
    Thing drum{"SHD_Wheel", onWheel};
    Solid metal;
    // Case i comes to the front when the wheel has turned by i cases, its front upwards.
    for (int i = 0; i < 20; i++) {
        const auto curve = [](float u, float v) {
            return vec3(aboutX((v - 0.5f) * 18) * glm::vec4((u - 0.5f) * tread, 0, radius, 1));
        };
        // Case 1, the 5, lies 18 degrees below the front.
        drum.parts.push_back({aboutX(i * 18) * skin(2, 4, curve), satin, "case_" + std::to_string(cases[i])});
        // The pegs stand on the borders between cases, hence the 9, and at the edge next to the
        // pointer.
        metal += aboutX(i * 18 + 9) * at(-tread / 2 + 2, 0, radius)
                 * (turned({{4, 30}, {4, 0}}, 6) + at(0, 0, 30) * ball(8));
    }
    for (const float side : {-90, 90}) {
        drum.parts.push_back({aboutY(side) * at(0, 0, tread / 2) * disc(radius), shining, "disc"});
        metal += aboutY(side) * at(0, 0, tread / 2) * hoop(radius, 18);
    }
    drum.parts.push_back({metal.in(gold), polished});

    // The origin is the pivot under the ball, and the tip points along x over the tread. The
    // larger golden slab lies 4 behind the red one and shows as its rim.
    const Solid pointer =
        slab({{-16, 22}, {-26, 0}, {-16, -22}, {6, -27}, {84, -3}, {84, 3}, {6, 27}}, 12, 5).in(red)
        + at(0, 0, -4)
              * slab({{-20, 28}, {-33, 0}, {-20, -28}, {6, -34}, {94, -4}, {94, 4}, {6, 34}}, 10, 5).in(gold)
        + ball(12).in(gold);
    return {"wheel",
            mat4(1),
            {},
            {drum,
             {"SHD_Arrow", onPointer, {{pointer, polished}}},
             picture("arrow_swipe", at(40, 345, 350), card(120, 240), "arrow_swipe"),
             picture("click_btn", onButton * at(0, 0, 20), disc(108)),
             picture("text_click_btn01", at(30, 150, 380), card(230, 56), "text_click_btn01"),
             picture("text_click_btn02", onButton * at(0, 152, 20), card(270, 62), "text_click_btn02")}};
}

void buildButton(Set& set) {
    set.post(onButton * at(0, 0, -24), 30);
    set.gild(onButton * at(0, 0, 10) * hoop(112, 26));
    set.pieces.push_back({onButton * disc(108), shining, "socket"});
}

Thing rewards(Set& set) {
    set.board(onBoard, tileWidth + 16, 806);
    for (const float x : {-120, 120}) set.post(onBoard * at(x, -400, -30), 22);
    Thing all{"rewards", onBoard};
    // Rows are 66.5 apart, from 232 down to -366.5, so the last ends at -399.5, just inside the
    // board's lower edge at -403.
    for (int k = 0; k < 10; k++) {
        const std::string band = bands[k];
        // Whole division picks the cell before the float divides: k = 7 gives column 1 and row 2,
        // so the cell starts at 508 / 1024 and 272 / 1024.
        const Box cell{k / 5 * 508 / sheetSide, k % 5 * 136 / sheetSide, 508 / sheetSide, 136 / sheetSide};
        // The frame shows a strip from the middle of its picture, about 0.19 of the height, which
        // keeps a square picture undistorted on the wide row.
        const float share = tileHeight / tileWidth;
        all.children.push_back(
            {"reward" + band,
             at(0, 232 - k * (tileHeight + 0.5f), 2),
             {},
             {picture("overlay", mat4(1), slab(roundedBox(tileWidth, tileHeight - 2, 14), 0, 0)),
              picture("band", at(0, 0, 0.8f), at(-112, 0, 0) * card(108, 54), "band" + band),
              picture("prize", at(0, 0, 0.8f), at(58, 0, 0) * card(202, 54).showing(cell)),
              picture("frame", mat4(1),
                      card(tileWidth, tileHeight).showing({0, 0.5 - share / 2, 1, share}))}});
    }
    return all;
}

Thing collections(Set& set) {
    // The shelf's picture has the sockets for the five items.
    set.board(onShelf, 360, 300, "shelf");
    for (const float x : {-150, 150}) set.post(onShelf * at(x, -150, -30), 14);
    Thing all{"collections", onShelf};
    for (int k = 0; k < 5; k++) {
        // Three above and two below: x is -113, 0 and 113, then -56.5 and 56.5. These places must
        // match the sockets in the shelf's picture.
        const mat4 slot = at((k < 3 ? k - 1 : k - 3.5f) * 113, k < 3 ? 26 : -86, 0);
        const Box cell{k % 3 * 328 / sheetSide, k / 3 * 328 / sheetSide, 328 / sheetSide, 328 / sheetSide};
        all.children.push_back(
            picture("collection0" + std::to_string(k + 1), slot, card(72, 72).showing(cell)));
    }
    return all;
}

// eye and aim are told in the space of on. lookAt leads from that space into the camera's, so its
// inverse is what places the camera, looking along its own -z.
Thing camera(const std::string& name, const mat4& on, const vec3& eye, const vec3& aim, float angle,
             float aspect) {
    return {name, on * glm::inverse(glm::lookAt(eye, aim, vec3(0, 1, 0))), {}, {}, angle, aspect};
}

} // namespace

void writeWheel(const Sheet& sheet, Easel& easel, const std::filesystem::path& folder) {
    Set set;
    buildRoom(set);
    buildStand(set);
    buildButton(set);
    set.board(onSign, 470, 96, "sign");
    for (const float x : {-190, 190})
        set.gild(onSign * at(x, 0, -50) * aboutX(-90) * turned({{5, 500}, {5, 0}}, 8));

    // The calls in the braces run from left to right, and the last two still add lamps and pieces
    // to the Set.
    std::vector<Thing> things{wheel(), rewards(set), collections(set)};
    things.push_back(
        {"screen", onBoard * at(0, 334, 2), {}, {picture("score", mat4(1), card(tileWidth, 122))}});
    // Stays at the origin, as the glows were gathered in the stage's own coordinates.
    things.push_back({"Light_Spindlex",
                      at(0, 0, 0),
                      {},
                      {picture("SHD_Lights01", mat4(1), set.glows[0], "glow"),
                       picture("SHD_Lights02", mat4(1), set.glows[1], "glow")}});
    // The two shifts cancel out: the bulbs stay in place, and only the thing's origin lies 1
    // farther back than that of the glows.
    set.pictures.push_back(picture("bulbs", at(0, 0, -1), at(0, 0, 1) * set.bulbs, "bulb"));
    things.push_back({"scene", mat4(1), set.pieces, set.pictures});
    things.push_back(camera("Camera_side", mat4(1), {0, 520, 1500}, {0, 405, 0}, 40.5f, 1.46f));
    things.push_back(camera("Camera_face_01", onWheel, {-20, 30, 1030}, {-28, 0, radius}, 36, 0.8f));
    things.push_back(camera("Camera_face_02", onBoard, {-60, 20, 1250}, {0, 0, 0}, 39.5f, 0.56f));

    std::map<std::string, Canvas> pictures;
    const auto painted = easel.paint(sheet);
    // Paintings are matched to rows by position. If a name comes twice, the first painting is
    // kept.
    for (size_t i = 0; i < painted.size(); i++) pictures.emplace(sheet.rows[i].name, painted[i]);
    writeGltf(things, pictures, folder / sheet.path);
}

} // namespace art
