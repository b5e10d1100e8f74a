#pragma once
#include "engine/ui/LayoutElement.h"

namespace engine {

// Puts the active children of its object side by side. A child is moved only when its place has changed, so
// that others may move it meanwhile.
class Arrangement : public LayoutElement {
    COMPONENT(Arrangement, LayoutElement);

public:
    void arrange(Side side) override;
    void forget() override { placed_.clear(); }
    // What the children need, with gaps and padding.
    virtual float neededSize(Side side) const = 0;

protected:
    struct Span {
        float start, size;  // from the left or the top, within the padding
    };
    using Children = std::vector<Rectangle*>;
    Children children() const;
    // Where each child goes; `room` is what the padding leaves.
    virtual std::vector<Span> spans(Side side, const Children& children, float room) const = 0;
    float padding(Side side) const;

    PRIVATE_FIELD(gap_, Vec2);
    PRIVATE_FIELD(pad_, Vec4);  // left, top, right, bottom

protected:
    float gap(Side side) const { return gap_[side]; }

private:
    struct Placed {
        Rectangle* child;
        Span spans[2];
    };
    std::vector<Placed> placed_;
};

// The base of Row and Column. The children share the length equally, or keep their own (`own`), with what is
// left between them if wanted (`spread`); across, they take all there is.
class Line : public Arrangement {
    COMPONENT(Line, Arrangement);

public:
    float neededSize(Side side) const override;

protected:
    std::vector<Span> spans(Side side, const Children& children, float room) const override;
    virtual Side along() const = 0;

private:
    PRIVATE_FIELD(own_, bool);
    PRIVATE_FIELD(spread_, bool);
    PRIVATE_FIELD(start_,
                  float);  // where children that keep their size stand: 0 first, 0.5 in the middle, 1 last
};

class Row : public Line {
    COMPONENT(Row, Line);
    Side along() const override { return Width; }
    std::vector<Span> spans(Side side, const Children& children, float room) const override;
    PRIVATE_FIELD(reads_, bool);  // its children are parts of a sentence, which Arabic begins at the right
};

class Column : public Line {
    COMPONENT(Column, Line);
    Side along() const override { return Height; }
};

// Cells of one size, row by row from the top left.
class Grid : public Arrangement {
    COMPONENT(Grid, Arrangement);

public:
    void setCell(Vec2 size) { cell_ = size; }
    float neededSize(Side side) const override;

protected:
    std::vector<Span> spans(Side side, const Children& children, float room) const override;

private:
    int columnsIn(float room) const;
    PRIVATE_FIELD(cell_, Vec2);    // a side of 0 shares what room there is
    PRIVATE_FIELD(columns_, int);  // 0: as many as fit
};

// Makes its rectangle as large as what it holds: a text, arranged children, or children that stretch with it.
class FitContent : public LayoutElement {
    COMPONENT(FitContent, LayoutElement);

public:
    void fit(Side side) override;

private:
    PRIVATE_FIELD(width_, bool);
    PRIVATE_FIELD(height_, bool);
    PRIVATE_FIELD(least_, Vec2);
    PRIVATE_FIELD(most_, Vec2);  // 0: no bound
};

}
